// A player's first events: one after another, each with a ladder that matches climb.
#include "data/settings/ABTests.h"
#include "events/EndedEventRewards.h"
#include "events/EventService.h"
#include "events/streaks/firststeps/EarlyEngagementEventProgressUpdater.h"
#include "events/streaks/firststeps/EarlyEngagementEvents.h"
#include "lobby/tutorial/FtueEventScheduler.h"
#include "tests/data/LoadedGame.h"

using namespace std::chrono_literals;
using Model::PlayerEarlyEngagementEventProgress;
namespace Store = Model::PlayerEarlyEngagementEventProgressStore;

namespace {

// The second one counts victories.
constexpr char const* twoEvents = R"({
    "dynamic_event": [
        {"reference": "one", "type": "EarlyEngagementEvent", "ftue_order": 1,
         "start_time": "2026-01-01T00:00:00Z", "end_time": "2026-01-04T05:00:00Z"},
        {"reference": "two", "type": "EarlyEngagementEvent", "ftue_order": 2,
         "start_time": "2026-01-01T00:00:00Z", "end_time": "2026-01-02T00:00:00Z"}],
    "early_engagement_event": [
        {"reference": "played", "dynamic_event": "one", "run_time_in_hours": 72, "reward_track": "path", "goal_type": "GamesPlayed"},
        {"reference": "won", "dynamic_event": "two", "run_time_in_hours": 24, "reward_track": "path", "goal_type": "MatchesWon"}],
    "reward_track": [
        {"reference": "path", "one_time_rewards": [
            {"milestone": 3, "reward": [{"item": "powerup_fifty_fifty", "base_amount": 2}]},
            {"milestone": 6, "reward": [{"item": "hard_currency", "base_amount": 5}]},
            {"milestone": 10, "reward": [{"item": "powerup_crowd", "base_amount": 1}]}]}]})";

// The game enters the lobby once before each test, so the first event already has its record when
// matches are played.
struct FirstStepsTest : testing::Test {
    FirstStepsTest() { EnterLobby(); }

    // The order matters: debts are paid before a new progress is created, because the next event
    // takes over the same last record. Returns what was paid for ended events.
    EndedEventRewards EnterLobby() {
        EventService::PerformSetupForEvents();
        EventService::CheckContentReadinessForEvents();
        auto const owed = EndedEventRewards::Claim(game.Player());
        EarlyEngagementEvents::CreateNewProgressIfNeeded();
        return owed;
    }
    // Records the matches one by one, as they would come in play, all with the same outcome.
    void Play(int matches, bool won) {
        for (; matches > 0; --matches) Game::EarlyEngagementEventProgressUpdater::RecordProgress(won, "stage_01");
    }
    // Pays all tiers that are reached and not yet claimed, and returns what was granted. The
    // result is empty when there is nothing to pay.
    auto Open(char const* event) {
        return EarlyEngagementEvents::GrantTierRewards(*EventService::GetEvent(event), game.Player());
    }
    std::int64_t Has(char const* item) { return game.Player().ItemCount(item); }

    LoadedGame game{twoEvents};
};

TEST_F(FirstStepsTest, TheLadderTellsWhereThePlayerStands) {
    // Builds a ladder from bare numbers, without touching the player's record. Its tiers stand at
    // 3, 6 and 10.
    auto const at = [](int points, int claimed) {
        return EarlyEngagementEventLadder({EarlyEngagementEventStore::Get("played"), points, claimed});
    };
    // 7 points reach the tiers at 3 and 6, and one is claimed. So the second can be paid, the next
    // goal is 10, the next unclaimed tier is the one at 6, and the last claimed one is at 3. The
    // index of 2 counts from one.
    auto const between = at(7, 1);
    EXPECT_EQ(between.HighestRewardableTierForProgress().TierIndex, 2);
    EXPECT_TRUE(between.HasClaimableReward());
    EXPECT_EQ(between.CurrentTier()->ProgressNeeded, 10);
    EXPECT_EQ(between.PointsNeededForNextUnclaimedTier(), 6);
    EXPECT_EQ(between.PointsNeededForCurrentClaimedTier(), 3);
    auto const done = at(10, 3);
    EXPECT_TRUE(done.AreAllRewardsClaimed() && done.PlayerHasEnoughPointsToFinishEvent());
    // At the top there is no further tier to aim at, so callers have to expect an empty answer.
    EXPECT_FALSE(done.HasClaimableReward() || done.CurrentTier());
}

TEST_F(FirstStepsTest, EachPrizeIsPaidOnceAlsoAfterARestart) {
    // Two matches stay below the first tier at 3. Lost ones count here because this event counts
    // games, not victories.
    Play(2, false);
    EXPECT_TRUE(Open("one").empty());
    Play(5, false);
    auto const gems = Has("hard_currency");
    EXPECT_TRUE(Open("two").empty()) << "it has not begun";
    // 2 + 5 = 7 matches reach the tiers at 3 and 6, and both are paid in one go.
    EXPECT_EQ(Open("one").size(), 2);
    EXPECT_EQ(Has("hard_currency"), gems + 5);
    game.Restart();
    EnterLobby();
    // The new visit to the lobby must continue the old record and not begin another one.
    EXPECT_EQ(Store::LastRecorded()->CurrentProgress, 7);
    EXPECT_TRUE(Open("one").empty());
}

TEST_F(FirstStepsTest, WhatWasReachedIsPaidBeforeTheNextEventTakesTheRecord) {
    // Reaches two tiers and leaves both unopened.
    Play(6, false);
    game.Pass(71h);
    EXPECT_TRUE(EnterLobby().Events.empty()) << "it runs as long as its own row says";
    // 73 hours in all. That is past the 72 of run_time_in_hours, though the dates of the dynamic
    // event lie 77 hours apart.
    game.Pass(2h);
    // Asked before the debt is paid, this must not replace the record, or the rewards checked
    // below would be lost.
    EarlyEngagementEvents::CreateNewProgressIfNeeded();
    auto const gems = Has("hard_currency");
    EXPECT_EQ(EnterLobby().Events.size(), 1);
    EXPECT_EQ(Has("hard_currency"), gems + 5);
    EXPECT_EQ(Store::LastRecorded()->AssociatedEvent->Reference, "won");
    // The second event counts victories, so three defeats leave it at 0.
    Play(3, false);
    EXPECT_EQ(Store::LastRecorded()->CurrentProgress, 0);
    Play(3, true);
    EXPECT_EQ(Open("two").size(), 1);
    // The tier was opened by hand and the event still runs, so nothing is owed.
    EXPECT_TRUE(EnterLobby().Events.empty());
}

TEST_F(FirstStepsTest, TheReminderComesEveryOtherDay) {
    EXPECT_FALSE(EarlyEngagementEvents::ShouldShowReminder()) << "the event is news enough";
    Play(4, true);
    game.Restart();
    EnterLobby();
    ASSERT_TRUE(EarlyEngagementEvents::ShouldShowReminder());
    // Taking the reminder also marks it as shown, which is why the next question is answered with
    // no.
    auto const reminder = EarlyEngagementEvents::TakeReminder({});
    // After 4 matches the reminder points to the next goal at 6, not to the tier at 3 that is
    // already reached.
    EXPECT_EQ(reminder.ProgressNeeded, 6);
    EXPECT_EQ(reminder.Reward->ItemReference, "hard_currency");
    EXPECT_FALSE(EarlyEngagementEvents::ShouldShowReminder());
    // The question comes before the clock moves, so it is asked at 0 and at 24 hours. After the
    // loop 48 hours have passed, still within the 72 of the event.
    for (auto const away : {24h, 24h}) {
        EXPECT_FALSE(EarlyEngagementEvents::ShouldShowReminder());
        game.Pass(away);
        game.Restart();
        EnterLobby();
    }
    EXPECT_TRUE(EarlyEngagementEvents::ShouldShowReminder());
}

TEST_F(FirstStepsTest, WithoutTheTrialNothingStarts) {
    // Switched off after the events were set up, so it has to work on a game that is already
    // running.
    ABTests::SetActive(ABTests::EARLY_ENGAGEMENT_EVENT, false);
    EXPECT_TRUE(EventService::GetAllFTUEEvents().empty());
    EXPECT_TRUE(EventService::GetActiveDynamicEvents().empty());
}

}
