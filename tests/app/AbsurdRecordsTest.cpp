// Records of the player and downloaded rows that can be read, but make no sense. None may lock him out or pay him.
#include "app/Quizora.h"
#include "backend/LocalServer.h"
#include "backend/refdata/LiveRefData.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/PlayerData.h"
#include "events/giftboxes/free/MoneyPot.h"
#include "events/giftboxes/records/GiftBox.h"
#include "lobby/goals/GoalPlacementLogic.h"
#include "lobby/goals/PlayerAchievementHelper.h"
#include "lobby/goals/PlayerGoal.h"
#include "lobby/goals/records/Achievement.h"
#include "lobby/stages/records/Stage.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "tools/workshop/FirstWeek.h"

#include <gtest/gtest.h>

namespace {

constexpr char const* endOfTime = "9999-12-31T23:59:59.000Z";

class AbsurdRecordsTest : public testing::Test {
protected:
    // One field to overwrite in the stored record that Model and Reference lead to.
    struct Value {
        std::string Model, Reference, Field;
        Json Content;
    };

    // Writes the values into the stored records, then kills the game and starts it again so that
    // it has to read them. With an empty list it is just a restart, which the tests use after
    // changing downloaded rows.
    void StartWith(std::vector<Value> const& values) {
        for (auto const& [model, reference, field, content] : values) {
            // Each value starts from the record as stored by then, so several values for one
            // record add up and its other fields stay. A missing record begins as an empty object.
            Json record = PlayerData::ReadAsDictionary(model, reference).value_or(Json::Object());
            PlayerData::WriteEntry(model, reference, record.Set(field, content), true);
        }
        game.Kill();
        game.ReachLobby();
    }

    static std::int64_t Coins() { return Quizora::User->ItemCount("soft_currency"); }

    Driver game{{.Player = "veteran"}};
};

TEST_F(AbsurdRecordsTest, TextsThatAreNoDateNumberOrFlagCountAsNeverStored) {
    Complaints::Expect("A stored date can't be read");
    StartWith({{"user_data", "signed_into_facebook", "value", "perhaps"},
               {"user_data", "numberOfRewardedAdDeclines", "value", "NaN"},
               {"user_data", "created_at", "value", "once"},
               {"player_dynamic_criteria", "carnival.opens", "criteria_reference", "carnival.opens"},
               {"player_dynamic_criteria", "carnival.opens", "start_date", "soon"},
               {"player_goal", "0", "expiration_date_string", "soon"},
               {"player_stats", "player_stats", "last_purchase_time_string", "once"},
               {"player_streaks_progress", "player_streaks_progress", "last_login_time_string", "once"},
               {"player_streaks_progress", "player_streaks_progress", "last_game_finished_time_string", "once"}});
    // Taken after the restart, so the comparison below measures the one match and not what the bad
    // texts did to the count.
    int const games = PlayerStats::GetUserInstance()->GameCount;
    FirstWeek::PlayMatch(game, 0);
    EXPECT_EQ(PlayerStats::GetUserInstance()->GameCount, games + 1);
    // An unreadable created_at counts as installed today.
    EXPECT_EQ(Quizora::User->DaysSinceInstall(), 0);
}

TEST_F(AbsurdRecordsTest, WhatHappenedAtTheEndOfTimeHoldsNothingUp) {
    // These open the limited-time stage.
    for (int matches = 0; matches < 3; ++matches) FirstWeek::PlayMatch(game, 0);
    // StartWith would create a missing record from nothing, so this proves that the three matches
    // really opened the stage.
    ASSERT_TRUE(PlayerData::ReadAsDictionary("player_dynamic_criteria", "carnival.one_day"));
    game.MoveClock(22h);
    StartWith({{"player_goal_pool", "daily_pool", "last_refresh_date", endOfTime},
               {"player_item_producer", "gem_drip", "item_producer_reference", "gem_drip"},
               {"player_item_producer", "gem_drip", "obtained_date", endOfTime},
               {"player_dynamic_criteria", "carnival.one_day", "start_date", endOfTime}});
    // A pool refreshed last in the year 9999 would never be due again if that date were taken at
    // its word.
    EXPECT_FALSE(GoalPlacementStore::DailyGoalPlacement()->AssociatedPlayerGoals().WhereActive().empty());
}

TEST_F(AbsurdRecordsTest, AVisitWithTheClockYearsAheadDelaysNothingByMoreThanItsWholeLength) {
    // 1095 days are three years of 365, far beyond any wait checked here.
    std::string const ahead = TimeTools::StringFromDate(QzoSystemTime::Now() + std::chrono::days(1095));
    StartWith({{"user_data", "money_pot_ready_time", "value", ahead},
               {"player_goal", "0", "start_date", ahead},
               {"player_goal", "0", "expiration_date_string", ahead}});
    // Kept for the second half of the test, which measures whether this wait shrinks.
    auto const wait = Model::MoneyPot::TimeRemaining();
    EXPECT_LE(wait, std::chrono::minutes(Model::MoneyPot::IntervalInMinutesNotIncludingAnySpeedUps()));
    for (auto const& goal : PlayerGoalStore::AllActive())
        EXPECT_LT(goal->TimeRemaining(), std::chrono::days(8)) << goal->GoalReference;

    game.MoveClock(1h);
    // Capping the wait afresh at each look would pass the check above, yet never let it end. From
    // 240 minutes, for instance, it must have come down to 181 or less after the hour.
    EXPECT_LE(Model::MoneyPot::TimeRemaining(), wait - 59min) << "The wait began anew";
}

TEST_F(AbsurdRecordsTest, CountsOutOfRangeNeitherPayNorTakeAway) {
    auto const coins = Coins();
    StartWith({{"player_stats", "player_stats", "game_count", -1'000'000},
               {"player_item", "hard_currency", "quantity", -1'000'000},
               {"player_achievement", "finish_game", "highestTierIndexClaimed", -7}});
    // Twice the old sum leaves room for ordinary rewards but not for a payment in proportion to
    // the absurd count.
    EXPECT_LT(Coins(), 2 * coins);
    EXPECT_GE(Quizora::User->ItemCount("hard_currency"), 0);
    // An index below the first tier must not block the claim either.
    EXPECT_TRUE(PlayerAchievementHelper::ClaimAndGrantNextClaimableRewards("finish_game"));

    // The other end of the range: the match that follows has to be counted on top of the largest
    // int.
    StartWith({{"player_stats", "player_stats", "game_count", std::numeric_limits<int>::max()}});
    FirstWeek::PlayMatch(game, 0);
    EXPECT_LT(Coins(), 2 * coins);
}

TEST_F(AbsurdRecordsTest, ADownloadedAchievementWithoutTiersIsLeftOut) {
    game.Services().Get<LiveRefData>().Set("achievement", "finish_game", "progress_required_for_tier", Json::Array());
    StartWith({});
    // The last index of an empty list is -1, so the row without tiers did arrive and wasn't
    // swapped for another.
    ASSERT_EQ(AchievementStore::Get("finish_game")->LastTier(), -1);
    game.Tap("goals/button");
    game.Tap("achievementsTab");
    game.Wait(2);
    // The page is still drawn and offers the other achievements for claiming.
    EXPECT_TRUE(game.See().Find("claim"));
}

TEST_F(AbsurdRecordsTest, AMatchIsPlayedWithDownloadedSettingsOutOfRange) {
    auto& live = game.Services().Get<LiveRefData>();
    // Makes the match free of charge, so a ratio that divides by what was spent would meet a zero.
    live.Set("settings", "flat_gem_cost_per_hus_game", "value", "0");
    for (auto const* seconds : {"-10", "2147483647"}) {
        live.Set("settings", "pvp_opponent_search_finish_seconds", "value", seconds);
        // Each value needs its own start to reach the game.
        StartWith({});
        FirstWeek::PlayMatch(game, 0);
        // Rejects infinity and NaN alike, the two results of dividing by zero.
        EXPECT_TRUE(std::isfinite(PlayerStats::GetUserInstance()->GlobalRtp));
    }
}

TEST_F(AbsurdRecordsTest, NoAmountOfCardsOrBoxesStopsTheGame) {
    constexpr int most = std::numeric_limits<int>::max();
    Complaints::Expect("no sensible size for bronze");
    game.Services().Get<LiveRefData>().Set("gift_box", "bronze", "item_count", most);
    StartWith({});
    // The size has been cut down while loading, before any box is opened.
    ASSERT_LT(GiftBoxStore::Get("bronze")->ItemCount, most);

    Complaints::Expect("Too many to draw at once");
    auto const coins = Coins();
    TransactionData data("debug_grant");
    // Here the number of boxes is absurd, not their size: the grant must come back and still pay
    // something out.
    Quizora::User->UnsafeGrant("bronze", &data, most, true);
    EXPECT_GT(Coins(), coins);
}

TEST_F(AbsurdRecordsTest, DownloadedStagesThatAreAllLockedAreRefused) {
    Complaints::Expect("no stage to play");
    // With the first stage locked until level 99 no stage is open to a beginner, so the row is
    // refused and the unlock level is 1 again.
    game.Services().Get<LiveRefData>().Set("stage", "stage_01", "unlock_level", 99);
    StartWith({});
    EXPECT_EQ(StageStore::Get("stage_01")->UnlockLevel, 1);
}

TEST_F(AbsurdRecordsTest, DownloadedCountsWithoutEndLetTheGameStart) {
    Complaints::Expect("progress_bar_text_");
    for (auto const* count : {"giftbox_cell_count", "loader.progress_bar_text_count", "splash.progress_bar_text_count"})
        game.Services().Get<LiveRefData>().Set("settings", count, "value", "2147483647");
    // The splash meets them only at the second start.
    StartWith({});
    StartWith({});
    // Reaching the lobby isn't enough, it must also have come to rest.
    EXPECT_TRUE(game.See().IsLobbyAtRest());
}

}
