// Expert events: from points to the guest, bucket by bucket.
#include "data/settings/SettingsStore.h"
#include "events/EndedEventRewards.h"
#include "events/EventService.h"
#include "events/collection/CollectionEventRewardSegmentHelper.h"
#include "events/collection/records/ExpertEventLeaderboard.h"
#include "events/guests/ExpertEventHelper.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "player/GrantRules.h"
#include "rewards/records/ScalableReward.h"
#include "tests/data/LoadedGame.h"

using namespace std::chrono_literals;
using namespace ExpertEventHelper;

namespace {

// Two bars of 30 and 50 points. `tiers` takes the place of their rewards.
std::string GuestDays(std::string const& tiers = R"(
        {"base_points": 10, "bucket": 0, "reward": {"item": "soft_currency", "base_amount": 100}},
        {"base_points": 30, "bucket": 0, "reward": {"item": "expert_miss_fabella", "base_amount": 1}},
        {"base_points": 20, "bucket": 1, "reward": {"item": "hard_currency", "base_amount": 3}},
        {"base_points": 50, "bucket": 1, "reward": {"item": "expert_miss_fabella", "base_amount": 2}})") {
    // The tiers are glued in before the closing brackets, so the argument has to be a plain list
    // of rows, without brackets and without a comma at the end.
    return R"({"collection_event": [{"reference": "visit", "type": "Expert", "collection_point": "miss_fabella_point",
        "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-04T00:00:00Z", "affects_all_campaign_stages": true,
        "reward_segments": ["way"]}],
        "collection_event_reward_segment": [{"reference": "way", "enabled": true, "segment": {"enabled": true},
        "collection_reward_tiers": [)" +
           tiers + "]}]}";
}

// The game starts empty here, and Begin must come before any other helper, because they
// dereference it. This lets each test choose its own rows, and lets one test run two games in a
// row.
struct ExpertEventTest : testing::Test {
    void Begin(std::string const& rows = GuestDays()) { game.emplace(rows); }
    static std::shared_ptr<LiveCollectionEvent> Visit() { return EventService::GetCollectionEvent("visit"); }
    std::int64_t Count(char const* item) { return game->Player().ItemCount(item); }
    // Grants the points and applies them at once. The result names the tiers that this call
    // earned, not those of earlier calls.
    GrantedRewardsData Bring(int points) {
        Visit()->GrantPoints(points);
        return ApplyPoints(*Visit(), game->Player());
    }
    std::optional<LoadedGame> game;
};

TEST_F(ExpertEventTest, PointsFillOneBarAfterTheOther) {
    // Points are added to what earlier steps brought, and the rest is what must hold afterwards:
    // bars filled, points in the open bar, and the points of the next tier.
    struct Case {
        int Points;
        std::vector<int> Earned; // by their points
        int Bucket, Rest, Next;
    };
    Begin();
    auto const gems = Count("hard_currency");
    EXPECT_EQ(GetExpert(*Visit())->Reference, "expert_miss_fabella");
    EXPECT_FALSE(GetLastEarnedRewardTier(*Visit()));
    int total = 0;
    // The steps build on each other. With 75 points the second bar takes 50 and earns 20 and 50,
    // and the 25 left earn the 20 of the repeated bar. Then 25 + 125 = 150 fills three more bars,
    // so five are full and nothing is left.
    for (Case const& step : {Case{0, {}, 0, 0, 10}, Case{9, {}, 0, 9, 10}, Case{1, {10}, 0, 10, 30},
                             Case{20, {30}, 1, 0, 20},          // exactly full
                             Case{75, {20, 50, 20}, 2, 25, 50}, // over the end: the last bar repeats
                             Case{125, {50, 20, 50, 20, 50}, 5, 0, 20}}) {
        SCOPED_TRACE(step.Points);
        // Bring applies what it grants, so nothing may be waiting between the steps.
        EXPECT_FALSE(Visit()->HasClaimableReward(game->Player()));
        auto const done = Bring(step.Points);
        total += step.Points;
        std::vector<int> earned;
        for (auto const& tier : done.RewardTiers) earned.push_back(tier.BasePoints);
        EXPECT_EQ(earned, step.Earned);
        EXPECT_EQ(Visit()->Progress()->CurrentTierLoop, step.Bucket);
        EXPECT_EQ(Visit()->Progress()->AppliedProgress, step.Rest);
        EXPECT_EQ(GetCurrentRewardTier(*Visit())->BasePoints, step.Next);
        // Full bars and the open one must add up to all points so far. At the end that is 30 + 4 *
        // 50 = 230.
        EXPECT_EQ(CollectionEventRewardSegmentHelper::GetOverallProgressForEvent(*Visit()), total);
        // Each step starts from stored progress, so a value kept only in memory would show up in
        // the next one.
        game->Restart();
    }
    EXPECT_TRUE(IsPlayerFinishedEvent(*Visit()));
    EXPECT_TRUE(PlayerExpertStore::IsExpertOwned("expert_miss_fabella"));
    // The second bar was filled four times, with 2 cards each. The single card of the first bar
    // made the player own the guest and is not counted.
    EXPECT_EQ(Count("expert_miss_fabella"), 4 * 2) << "the first card is the guest in person";
    // The tier at 20 points was passed four times too, twice in each of the last two steps.
    EXPECT_EQ(Count("hard_currency"), gems + 4 * 3);
}

TEST_F(ExpertEventTest, WhatFailsHalfWayIsRepeatedAndWhatWasLeftIsPaidOnceAfterTheEnd) {
    Begin();
    auto const coins = Count("soft_currency");
    // A reference to the shared table, so the change below takes effect at once. The copy is there
    // to undo it.
    auto& rules = Model::GrantRules();
    auto const usual = rules;
    // The guest comes at 30 points, after the coins at 10. The failure therefore strikes when one
    // reward has already been handled.
    rules[Model::Item::Types::Expert].Accompany = [](Model::User&, Model::ItemGrant const&) -> Callback {
        throw InvalidOperation("No guest today.");
    };
    EXPECT_THROW(Bring(30), InvalidOperation);
    // Put back right away, as the table outlives this test. EXPECT_THROW lets the test go on even
    // when it fails, so this line is reached.
    rules = usual;
    game->Restart();
    // The coins of the first tier are taken back with the rest, or the repetition would pay them
    // twice.
    EXPECT_EQ(Count("soft_currency"), coins);
    // All 30 points wait again, not just those above the first tier.
    EXPECT_EQ(Visit()->Progress()->UnAppliedProgress(), 30);
    EXPECT_TRUE(Visit()->HasClaimableReward(game->Player()));

    // Four days are more than the event's three, so it is over wherever the game began in it.
    game->Pass(96h);
    EXPECT_EQ(EndedEventRewards::Claim(game->Player()).Granted.AllItemsGranted().Amount("expert_miss_fabella"), 1);
    game->Restart();
    EXPECT_TRUE(EndedEventRewards::Claim(game->Player()).Events.empty());
    // Only a gain is checked, not how many coins it was.
    EXPECT_GT(Count("soft_currency"), coins);
}

TEST_F(ExpertEventTest, APlaceEarnsWhatItsBandPays) {
    // The board names three bands, but there is no row for the last one. The other two must pay
    // all the same.
    Begin(R"({"expert_event_leaderboard": [{"reference": "board", "reward_tiers": ["top", "good", "gone"]}],
        "expert_event_leaderboard_reward_tier": [
            {"reference": "top", "rank_min_percent_inclusive": 0, "rank_max_percent_inclusive": 10, "rewards": ["gems_5"]},
            {"reference": "good", "rank_min_percent_inclusive": 5, "rank_max_percent_inclusive": 62, "rewards": ["gold_box"]}]})");
    auto const board = ExpertEventLeaderboardStore::Get("board");
    struct Case {
        std::int64_t Score;
        int Rank, Players;
        char const* Reward;
    };
    // The place is counted in percent of the players: 2 of 50 is 4 and 4 of 50 is 8, which lies in
    // both bands. The first place gets the top reward even among 8, where 12.5 percent would miss
    // that band. 2 of 3 is beyond 62. Without a score, a rank or players there is nothing.
    for (Case const& place : {Case{1, 1, 8, "gems_5"}, Case{0, 1, 8, ""}, Case{1, 0, 8, ""}, Case{1, 2, 50, "gems_5"},
                              Case{1, 4, 50, "gold_box"}, // where two bands hold it, the further one counts
                              Case{1, 5, 8, "gold_box"},  // 62.5 goes to the even 62
                              Case{1, 2, 3, ""}, Case{1, 2, 0, ""}}) {
        auto const rewards = board->GetRewardsForPlayer(place.Score, place.Rank, place.Players);
        EXPECT_EQ(rewards.empty() ? "" : rewards.front()->Reference, place.Reward)
            << place.Rank << " of " << place.Players;
    }
}

TEST_F(ExpertEventTest, WhoOwnsTheGuestBeginsLaterOnlyWithoutMarksAndTiers) {
    for (bool const marks : {true, false}) {
        Begin();
        // Set after Begin, when the game is loaded. The second setting stays off in both rounds,
        // so the marks alone make the difference.
        SettingsStore::Override(
            {{"ab_test.more_frequent_checkpoints_experts", marks ? "1" : "0"}, {"ab_test.segment_expert_events", "0"}});
        FixInitialPlayerBucket(*Visit(), false);
        EXPECT_EQ(Visit()->Progress()->CurrentTierLoop, 0);
        FixInitialPlayerBucket(*Visit(), true);
        // Without marks an owner skips the first bar, whose last reward is the guest, and begins
        // in bucket 1. With marks the owner begins at 0 like everybody else.
        EXPECT_EQ(Visit()->Progress()->CurrentTierLoop, marks ? 0 : 1);
        game.reset();
    }
}

TEST_F(ExpertEventTest, ABarThatHasBecomeShorterIsCompletedWithoutPayingTwice) {
    Begin();
    Bring(25);
    // 34 applied points do not fit into a bar of 30. Applied means that their rewards were already
    // handed out.
    Visit()->Progress()->OverWriteProgressAndApply(34); // applied while the bar was longer
    Visit()->GrantPoints(5);
    auto const cards = Count("expert_miss_fabella");
    FixUserProgressForEventIfNeeded(*Visit(), game->Player());
    EXPECT_EQ(Visit()->Progress()->CurrentTierLoop, 1);
    // 34 less the 30 of the completed bar.
    EXPECT_EQ(Visit()->Progress()->AppliedProgress, 4);
    // The 5 new points are not applied by the repair. They wait for the next regular payment.
    EXPECT_EQ(Visit()->Progress()->UnAppliedProgress(), 5);
    // Completing the bar passes the tier at 30, but its card belongs to points already applied and
    // is not granted again.
    EXPECT_EQ(Count("expert_miss_fabella"), cards);
}

}
