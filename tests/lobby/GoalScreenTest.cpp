// Goals, achievements and mini challenges by taps.
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/time/QzoSystemTime.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "lobby/goals/GoalPlacementLogic.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "lobby/goals/PlayerMetaGoal.h"
#include "tests/lobby/LobbyFixture.h"

using namespace std::chrono_literals;

// Goals are moved straight through the stores and then looked for on the screen, so most of these
// journeys need no match. Where the lobby has to notice such a change as it opens, the test calls
// Return afterwards.
class GoalScreenTest : public LobbyFixture {
protected:
    // Asked anew on each call, and a claimed goal drops out. Loops and counts below rely on that.
    static std::vector<PlayerGoalStore::Goal> Goals() {
        return GoalPlacementStore::DailyGoalPlacement()->AssociatedPlayerGoals().WhereActiveUnclaimed();
    }
};

TEST_F(GoalScreenTest, TheGoalsAreLockedUntilTheirLevelAndIntroducedOnce) {
    Start("first-day");
    game->Tap("goals/button");
    Await("LockedFeatureModal");
    Look("feature-locked");
    EXPECT_FALSE(game->See().Find("frame/go"));

    // The xp is granted behind the open lobby, so it takes a new start before the introduction has
    // its turn.
    ReachLevel(3);
    Return();
    Until("LockedFeatureModal");
    Look("feature-open");
    game->Tap("go");
    Await("GoalsView");
    Return();
    // Three seconds in a fresh lobby give the introduction time to come a second time, which it
    // must not.
    game->Wait(3);
    EXPECT_FALSE(Shows("LockedFeatureModal"));
}

TEST_F(GoalScreenTest, TheBadgeCountsWhatItsPageHas) {
    Start("third-day");
    // Reads the first text below the badge. Without a badge the answer is an empty string, so
    // appearing and changing both count as a difference.
    auto const badge = [&] {
        auto const texts = game->See().Texts;
        auto const count = std::ranges::find_if(
            texts, [](auto const& text) { return text->Owner().Path().find("goals/badge") != std::string::npos; });
        return count == texts.end() ? "" : (*count)->Content();
    };
    auto const before = badge();
    auto const goal = Goals().front(), ofTheatre = PlayerGoalStore::GetAllAssociatedWithGoal("ad_theatre.one").front();
    // The order matters, as both are compared with the same first reading: the theatre's goal must
    // leave the badge alone before today's goal may change it.
    for (auto const& [finished, counts] : {std::pair(ofTheatre, false), {goal, true}}) {
        Utilities::PlayerGoalHelper::SetApplyAndLogProgress(finished, finished->ProgressRequirement);
        game->Wait(0.5);
        EXPECT_EQ(badge() != before, counts);
    }
}

TEST_F(GoalScreenTest, WhoLeavesTheGoalsForTheShopIsStillTaughtAtHome) {
    Start("third-day");
    auto const goal = Goals().front();
    Utilities::PlayerGoalHelper::SetApplyAndLogProgress(goal, goal->ProgressRequirement);
    // With this record gone and a won box in the first cell, there is a lesson to give. The
    // finished goal opens the goals' page first, without a tap.
    PlayerAchievementStore::Remove("ftue_lobby_giftbox");
    GiftBoxCellStore::All().front()->SetGiftBox("bronze", "stage_01", "won", nullptr);
    Return();
    Await("GoalsView");
    game->Tap("gems/store");
    game->Wait(2);
    // The lesson is due by now but must not open over the shop. It waits until the player is back
    // at home.
    EXPECT_FALSE(Shows("FTUEModal"));
    game->Tap("Lobby");
    Await("FTUEModal");
    EXPECT_TRUE(Shows("HomeView"));
}

TEST_F(GoalScreenTest, OnceTheServerSetsTheClockBackNoWaitIsLongerThanEver) {
    Start("third-day");
    game->SetPaused(true);
    // Without a network the game has only the device's clock to go by when it starts again, and
    // that one is 20 days ahead.
    game->SetNetwork(false);
    game->SetClockError(20 * 24h);
    game->Kill();
    game->ReachLobby();
    // Proves that the wrong clock was in force, with a day to spare. Otherwise the rest would test
    // nothing.
    EXPECT_GT(QzoSystemTime::Now(), game->Options().Start + 19 * 24h);
    game->SetNetwork(true);
    game->WaitUntil(QzoSystemTime::HasServerTime, "the server's time");
    game->Wait(8); // while the lobby starts anew
    // The loop below would pass on an empty list.
    ASSERT_FALSE(Goals().empty());
    // A goal dealt by the wrong clock would end on about day 21 and show some 20 days to go once
    // the time is put right.
    for (auto const& goal : Goals()) EXPECT_LE(goal->TimeRemaining(), 24h);
}

TEST_F(GoalScreenTest, GoalsAreClaimedIntoTheMetaGoalAndRollOverOnScreen) {
    Start("third-day", {}, "de");
    int stars = 0;
    for (auto const& goal : Goals()) {
        Utilities::PlayerGoalHelper::SetApplyAndLogProgress(goal, goal->ProgressRequirement);
        // Summed up before anything is claimed, since claimed goals are no longer in Goals().
        stars += goal->GoalModel()->MetaGoalPoints;
    }
    game->Tap("goals/button");
    game->Tap("goalsTab");
    game->WaitFor("prize/claim");
    Look("goals");
    // Each claim takes one goal out of the list, so the same path leads to the next one. Whatever
    // a claim opens is played through until the tab is back.
    while (!Goals().empty()) {
        game->Tap("GoalEntry/row/prize/claim");
        game->Wait(1);
        game->PlayOnUntil([](Sight const& sight) { return sight.Find("goalsTab") != nullptr; }, "the goals");
    }
    EXPECT_EQ(PlayerMetaGoalHelper::GetActiveMetaGoal()->Progress, stars);

    PlayerMetaGoalHelper::AddProgress("weekly.1", 3);
    // The stars were added past the page, which redraws only when it is told.
    EventManager::Trigger(EventKeys::GoalUpdate);
    Look("goals-done");
    game->Tap("active/claim");
    game->Wait(1);
    game->PlayOnUntil([](Sight const& sight) { return sight.Find("goalsTab") != nullptr; }, "the goals");
    EXPECT_EQ(PlayerMetaGoalHelper::GetActiveMetaGoal()->Reference, "weekly.2");

    // No restart here: the page stays open over the roll-over and has to show the new goals by
    // itself.
    game->MoveClock(24h);
    Await("GoalEntry");
    PlayerAchievementStore::MarkComplete("finish_game");
    game->Tap("achievementsTab");
    Look("achievements");
    game->Tap("prize/claim");
}

TEST_F(GoalScreenTest, AnAchievementMovesBelowTheOthersWhenItsLastTierIsClaimed) {
    Start("third-day");
    PlayerAchievementStore::MarkComplete("finish_game");
    // The loop tests whether there is an index, not its value, so tier 0 is claimed too. It ends
    // when no claimable tier is left.
    while (auto const tier = PlayerAchievementStore::GetLowestClaimableRewardTierIndex("finish_game"))
        PlayerAchievementStore::MarkTierRewardClaimed("finish_game", *tier);
    game->Tap("goals/button");
    game->Tap("achievementsTab");
    game->Wait(1);
    // At the top of the list nothing completed is in sight. Twelve swipes upwards then bring its
    // end into view.
    EXPECT_FALSE(game->See().Shows("Completed"));
    for (int swipe = 0; swipe < 12; ++swipe) game->Drag({0.5f, 0.85f}, {0.5f, 0.3f});
    Look("achievements-completed");
    EXPECT_TRUE(game->See().Shows("Completed"));
}

TEST_F(GoalScreenTest, RetentionGoalsLeaveOneCountdown) {
    Start("third-day", {{"ab_test.retention_goals", "1"}, {"ab_test.goal_completion_reward", "0"}});
    ASSERT_GE(Goals().size(), 2u);
    // Both goals are picked before the first is claimed. Asking for the second afterwards would
    // skip one, because the list has moved up.
    for (auto const& goal : {Goals()[0], Goals()[1]}) {
        Utilities::PlayerGoalHelper::SetApplyAndLogProgress(goal, goal->ProgressRequirement);
        Utilities::PlayerGoalHelper::ClaimGoal(*goal, *Quizora::User);
    }
    game->Tap("goals/button");
    game->Tap("goalsTab");
    Look("goals-retention");
    // Each unclaimed goal has an entry, and all the claimed ones share one countdown. Of three
    // goals with two claimed, that makes 1 + 1 = 2 entries.
    EXPECT_EQ(std::ranges::count(game->See().Components, "GoalEntry"), std::ssize(Goals()) + 1);
}

TEST_F(GoalScreenTest, AMiniChallengeIsAnnouncedCountedAndPaid) {
    // Neither chance nor a cooldown may keep the challenge away, as the test waits for its entry
    // before the match.
    Start("veteran", {{"mini_challenges.hus_probability", "1"}, {"mini_challenges.global_cooldown_games", "0"}});
    game->Tap("play");
    game->Tap("lower/play");
    Await("MiniChallengeEntry");
    game->Wait(2);
    Look("challenge-found");
    game->PlayOnUntil([&](Sight const&) { return game->CanAnswer(); }, "a question");
    game->Tap("challenge/button");
    Look("challenge-widget");
    Until("MiniChallengeResultsModal");
    Look("challenge-result");
    game->ReachLobby();
}
