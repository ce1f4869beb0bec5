/*
 * Runs PlayerDataMigrator over data as older versions would have left it and checks what the game
 * then finds. Each case goes through ComeBackWith, which writes rows and a version, restarts,
 * migrates and restarts again. The cases are a jump across all steps from 0.1.0, the choice of
 * steps by version, and a step that fails midway and is run again. The checks go through the
 * stores that the game itself uses.
 */
#include "data/local/Database.h"
#include "data/local/UserDataStore.h"
#include "data/settings/SettingsStore.h"
#include "engine/services/Device.h"
#include "events/collection/PlayerCollectionEventSegmentation.h"
#include "events/giftboxes/GiftBoxForcedDrawTracker.h"
#include "events/giftboxes/free/MoneyPot.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/goals/PlayerGoal.h"
#include "lobby/rating/RatingPromptTracker.h"
#include "lobby/tutorial/FtueEventScheduler.h"
#include "lobby/tutorial/records/FTUE.h"
#include "match/questions/PlayerChooseQuestionCategories.h"
#include "match/versus/PvpData.h"
#include "player/PlayerDataMigrator.h"
#include "player/PlayerStats.h"
#include "player/PlayerStreaksProgress.h"
#include "support/Support.h"
#include "tests/data/LoadedGame.h"

namespace Database = Com::Tarv::Sqlite::Database;
using Types = Model::CollectionEvent::Types;

namespace {

// The game stands still at noon of the 1st of March 2027.
constexpr char const* events = R"({"collection_event": [
    {"reference": "over", "type": "Expert", "start_time": "2027-01-01T00:00:00.000Z", "end_time": "2027-02-01T00:00:00.000Z"},
    {"reference": "running", "type": "Expert", "start_time": "2027-02-01T00:00:00.000Z", "end_time": "2027-03-01T12:00:00.000Z"}
]})";

class MigrationTest : public testing::Test {
protected:
    // Data that an older version of the game has left.
    void ComeBackWith(std::string const& version, std::vector<std::pair<std::string, std::string>> const& rows = {}) {
        // The key splits at its first colon: "user_data:money_pot_last_claim" is the record
        // money_pot_last_claim of the model user_data.
        for (auto const& [key, row] : rows) {
            auto const separator = key.find(':');
            PlayerData::WriteEntry(key.substr(0, separator), key.substr(separator + 1), Json::Parse(row), true);
        }
        UserDataStore::Set("app_version", version);
        // The rows went straight into the database, so the stores have to load again before the
        // migration works on them.
        game.Restart();
        PlayerDataMigrator::Migrate();
        // Loading once more shows that the results were saved and don't just live in memory.
        game.Restart();
    }
    static std::string Version() { return UserDataStore::GetString("app_version"); }

    LoadedGame game{events};
};

TEST_F(MigrationTest, APlayerOfTheFirstHourFindsAllHisThings) {
    auto const placement = GoalPlacementStore::Get("daily");
    // The goal comes from the shipped data, so the row names one that exists there.
    std::string const goal = placement->Segments.at(0).Goals.at(0).GoalsReference.at(0);
    auto const running = [&](int progress, char const* end) {
        return R"({"goal_placement_reference": "daily", "goal_reference": ")" + goal + R"(", "progress": )" +
               std::to_string(progress) + R"(, "expiration_date_string": ")" + end + R"("})";
    };
    ComeBackWith("0.1.0",
                 {{"player_stats:player_stats",
                   R"({"stage_total_coins_spent": 200, "stage_total_coins_won": 100, "current_login_streak": 6})"},
                  {"unlocked_features:rating_prompt_stats", R"({"prompt_appearance_count": 3})"},
                  {"unlocked_features:ad_tracker", R"({"0": "x"})"},
                  {"user_data:money_pot_last_claim", R"({"value": "2027-03-01T10:00:00.000Z"})"},
                  {"player_goal:0", running(0, "2027-03-01T20:30:00.000Z")},
                  {"pvp_data:pvp_data", R"({"pvp_player_win_rate": 0.75, "pvp_games_played": 9})"},
                  {"player_collection_event_segmentation:Expert",
                   R"({"type": 4, "cur_event_ref": "", "tier_number": 3, "current_success_fail_streak": 2})"}});

    EXPECT_EQ(Version(), Device::ProductVersion);
    for (auto const& step : FTUEStore::AllKeys()) EXPECT_TRUE(PlayerAchievementStore::IsComplete(std::string(step)));
    EXPECT_TRUE(FtueEventScheduler::IsAllComplete());
    // 100 coins won for 200 spent.
    EXPECT_EQ(PlayerStats::GetUserInstance()->GlobalRtp, 0.5f);
    EXPECT_EQ(PlayerStreaksProgress::Instance()->CurrentLoginStreak, 6);
    EXPECT_EQ(Model::GiftBoxForcedDrawTracker::BoxesOpened(), 1000);
    // The old row holds the last claim, the new value the time of the next one: 10:00 plus the
    // interval.
    EXPECT_EQ(Model::MoneyPot::ReadyTime(), DateTime::Utc(2027, 3, 1, 10) + Model::MoneyPot::Interval());
    EXPECT_EQ(Model::PvpData::GetStageWinRate("stage_01"), 0.75f);
    EXPECT_EQ(UserDataStore::GetString("carousel_last_stage_unlocked"), "stage_01");
    EXPECT_EQ(UserDataStore::GetString("last_unlocked_stage"), "stage_01");
    EXPECT_TRUE(Model::PlayerChooseQuestionCategories::Instance()->KillSwitchActive());
    EXPECT_FALSE(PlayerData::ReadAsDictionary("unlocked_features", "ad_tracker"));
    // The stored count of 3 has been reset.
    EXPECT_EQ(RatingPromptTracker::RatingPromptAppearanceCount(), 0);

    auto const expert = PlayerCollectionEventSegmentationStore::GetPlayerSegmentationForType(Types::Expert);
    // Of the two Expert events this is the one not yet over: it ends at 12:00, the very moment at
    // which the clock stands. Tier 3 and the streak of 2 belonged to no event and start again at
    // 0.
    EXPECT_EQ(expert->CurrentEventReference, "running");
    EXPECT_EQ(expert->TierNumber, 0);
    EXPECT_EQ(expert->CurrentSuccessFailStreak, 0);

    // Goals end at 8 in the morning for everybody.
    EXPECT_EQ(PlayerGoalStore::All().at(0)->ExpirationDate(), DateTime::Utc(2027, 3, 2, 8));
    ComeBackWith("21.0.0", {{"player_goal:0", running(1, "2027-03-01T20:30:00.000Z")}});
    // The same end of 20:30 on the 1st, but with progress 1: this goal lasts until the 3rd, a day
    // longer than the one above without progress.
    EXPECT_EQ(PlayerGoalStore::All().at(0)->ExpirationDate(), DateTime::Utc(2027, 3, 3, 8));
}

TEST_F(MigrationTest, OnlyNewerVersionsHaveSomethingToDo) {
    ComeBackWith("54.0.0", {{"unlocked_features:ad_tracker", "{}"},
                            {"unlocked_features:rating_prompt_stats", R"({"prompt_appearance_count": 3})"}});
    // The step that removes this row belongs to a version that 54.0.0 already has, while the one
    // that resets the rating count is newer.
    EXPECT_TRUE(PlayerData::ReadAsDictionary("unlocked_features", "ad_tracker"));
    EXPECT_EQ(RatingPromptTracker::RatingPromptAppearanceCount(), 0);
    // No rows are written here: the ad_tracker row is still the one from above, and coming from
    // 52.0 its removal is due.
    ComeBackWith("52.0");
    EXPECT_FALSE(PlayerData::ReadAsDictionary("unlocked_features", "ad_tracker"));
    // A version ahead of the game's own is neither migrated nor set back.
    ComeBackWith("99.0.0");
    EXPECT_EQ(Version(), "99.0.0");
    ComeBackWith("");
    EXPECT_EQ(Version(), Device::ProductVersion);
}

TEST_F(MigrationTest, OneThatFailsLeavesNothingHalfDoneAndIsTriedAgain) {
    // The second of the two writes of version 17 is refused.
    Complaints::Expect("no room");
    Complaints::Expect("17.0.0 could not be saved");
    // The trigger refuses this one insert with an error from the database, so the step fails after
    // its first write has gone through.
    Database::NonQuery("CREATE TRIGGER refusal BEFORE INSERT ON player_data WHEN NEW.reference = "
                       "'money_pot_ready_time' BEGIN SELECT RAISE(ABORT, 'no room'); END;");
    ComeBackWith("13.5.0");
    // The steps up to 16.0.0 were saved one by one and stand, and the failed one stops the run.
    EXPECT_EQ(Version(), "16.0.0");
    // The first write of version 17 was taken back together with the refused second one; otherwise
    // this would be 1000.
    EXPECT_EQ(Model::GiftBoxForcedDrawTracker::BoxesOpened(), 0);

    Database::NonQuery("DROP TRIGGER refusal;");
    // A second run that began at 13.5.0 again instead of after 16.0.0 would overwrite this 7.
    PlayerStreaksProgress::Instance()->CurrentLoginStreak = 7; // must not be moved a second time
    PlayerDataMigrator::Migrate();
    EXPECT_EQ(PlayerStreaksProgress::Instance()->CurrentLoginStreak, 7);
    EXPECT_EQ(Model::GiftBoxForcedDrawTracker::BoxesOpened(), 1000);
    EXPECT_EQ(Version(), Device::ProductVersion);
}

}
