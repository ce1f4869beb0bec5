/*
 * Turns the points a player has collected in an event into finished buckets and earned reward
 * tiers. A bucket is a group of tiers whose highest BasePoints is its size; points beyond that
 * carry over into the next one, and after the last bucket it repeats. ApplyPoints is the centre:
 * it checks the event, lets FollowPoints work out the way, then saves the progress, grants and
 * logs. The rest answers questions about tiers and repairs progress that no longer fits its
 * bucket.
 */
#include "events/guests/ExpertEventHelper.h"

#include "core/collections/ListExtensions.h"
#include "core/diagnostics/Log.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "data/local/Transaction.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/collection/CollectionEventRewardSegmentHelper.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "player/User.h"
#include "rewards/RewardScaler.h"
#include "services/analytics/QuizoraLogger.h"

namespace ExpertEventHelper {
namespace {

namespace Segments = CollectionEventRewardSegmentHelper;

// The reward is left out on purpose: a tier with a scaled amount must still match its unscaled
// original when its rank is looked up.
bool IsSameStep(Tier const& one, Tier const& other) {
    return one.Bucket == other.Bucket && one.BasePoints == other.BasePoints;
}

std::optional<Tier> TopOf(Tiers const& tiers) {
    auto const top = std::ranges::max_element(tiers, {}, &Tier::BasePoints);
    return top == tiers.end() ? std::nullopt : std::optional(*top);
}

// Takes a copy, so the event's own order of tiers is untouched.
Tiers InOrder(Tiers tiers) {
    std::ranges::stable_sort(tiers, {}, [](Tier const& tier) { return std::pair(tier.Bucket, tier.BasePoints); });
    return tiers;
}

// Places count from 1, and 0 means that the tier is not in the list.
int PlaceOf(Tier const& tier, Tiers const& ordered) {
    auto const found = std::ranges::find_if(ordered, [&](Tier const& other) { return IsSameStep(tier, other); });
    return found == ordered.end() ? 0 : static_cast<int>(found - ordered.begin()) + 1;
}

// A bucket that takes no points would never be full.
bool CanBeFilled(Event const& event) {
    // Buckets without any tier fail as well: tiers in buckets 0 and 2 only are refused at bucket
    // 1. FollowPoints relies on this, since it reads the top tier unchecked and would never use up
    // its points on a bucket of size 0.
    int const last = GetMaxBucket(event);
    for (int bucket = 0; bucket <= last; ++bucket)
        if (auto const top = GetMaxRewardForBucket(event, bucket); !top || top->BasePoints < 1) return false;
    return !event.GetCollectionRewardTiers().empty();
}

std::string SegmentOf(Event const& event) {
    auto const segment = Segments::GetEventRewardSegmentForCurrentPlayerSegment(event);
    return segment ? segment->Reference : "";
}

// Where a number of waiting points leads, and what lies on the way.
struct Way {
    Tiers Earned;
    int Points = 0;
    int Bucket = 0;
};

// Say bucket 0 has tiers at 10 and 30 and bucket 1 has one at 50. With 5 applied of 45 points,
// both tiers of bucket 0 are earned, 30 points are used up, and the way ends in bucket 1 with 15
// points.
Way FollowPoints(Event const& event, int applied, int points, int bucket) {
    int const last = GetMaxBucket(event);
    Way way{.Points = points, .Bucket = bucket};
    while (true) {
        // The bucket number may run past the last one, which marks the event as finished, while
        // the tiers remain those of the last bucket.
        Tiers const tiers = GetScaledRewardTiersForBucket(event, std::min(way.Bucket, last));
        for (Tier const& tier : tiers)
            if (tier.BasePoints > applied && tier.BasePoints <= way.Points) way.Earned.push_back(tier);
        int const full = TopOf(tiers)->BasePoints;
        if (way.Points < full) return way;
        way.Points -= full;
        ++way.Bucket;
        // Points count from zero in a new bucket, so none of its tiers has been passed yet.
        applied = 0;
        if (way.Points == 0) return way;
    }
}

GrantedRewards GrantAllRewardsFromTiers(Event const& event, Model::User& user, Tiers const& tiers,
                                        std::string const& segment) {
    GrantedRewards granted;
    for (Tier const& tier : tiers) {
        if (!tier.Reward) continue;
        TransactionData data("event_tier_reward_claim", event.GetLoggingReference());
        // ApplyPoints has already written the new loop, so the time is that of the bucket reached,
        // while the reward tier is the bucket the reward belongs to.
        data.Data.SetEventClass(event.GetLoggingClass())
            .SetRank(GetRankOfRewardTierWithinBucket(event, tier))
            .SetTier(GetLoggingTierOfRewardTier(event, tier))
            .SetRewardTier(tier.Bucket)
            .SetPointsEarned(tier.BasePoints)
            .SetTime(event.Progress()->CurrentTierLoop + 1)
            .SetSegment(segment);
        granted.Append(user.Grant(*tier.Reward, data, true));
    }
    return granted;
}

// Logs the points gained as the difference between the overall progress now and before, so it must
// run after the new progress is written. Without an earned tier it falls back on tier 1 and bucket
// 0.
void LogEventAddPoints(Event const& event, int initialProgress, std::optional<Tier> const& lastEarned) {
    TransactionData data("event_add_pts", event.GetLoggingReference());
    data.Data.SetEventClass(event.GetLoggingClass())
        .SetTier(lastEarned ? GetLoggingTierOfRewardTier(event, *lastEarned) : 1)
        .SetRewardTier(lastEarned ? lastEarned->Bucket : 0)
        .SetTime(event.Progress()->CurrentTierLoop + 1)
        .SetSegment(SegmentOf(event));
    QuizoraLogger::Transaction(event.CollectionPointReference(),
                               Segments::GetOverallProgressForEvent(event) - initialProgress, initialProgress, data);
}

}

bool IsExpert(Tier const& tier) {
    return tier.Reward && ItemStore::TypeOf(tier.Reward->ItemReference) == Model::Item::Types::Expert;
}

// Null for an event of another type and for one whose tiers grant no expert.
ExpertStore::Row GetExpert(Event const& event) {
    if (event.Type() != Event::Types::Expert) return nullptr;
    auto const tier = ListExtensions::Find(event.GetCollectionRewardTiers(), IsExpert);
    return tier.Reward ? ExpertStore::Get(tier.Reward->ItemReference) : nullptr;
}

int GetMaxBucket(Event const& event) { return ListExtensions::Max(event.GetCollectionRewardTiers(), &Tier::Bucket, 0); }

// Stays on the last bucket once the event is finished: with a last bucket of 3, a loop of 5 still
// gives 3. IsPlayerFinishedEvent compares the uncapped loop and so is true from 4 on.
int GetPlayerCurrentBucket(Event const& event) {
    return std::min(event.Progress()->CurrentTierLoop, GetMaxBucket(event));
}

bool IsPlayerFinishedEvent(Event const& event) { return GetMaxBucket(event) < event.Progress()->CurrentTierLoop; }

// Only soft currency is scaled, and only in the returned copies. BasePoints stay as they are, so
// these tiers can still be matched with the event's own.
Tiers GetScaledRewardTiersForBucket(Event const& event, int bucket) {
    Tiers tiers = event.RewardTiersForBucket(bucket);
    for (Tier& tier : tiers) {
        if (!tier.Reward || tier.Reward->ItemReference != ItemStore::SOFT_CURRENCY) continue;
        tier.Reward = tier.Reward->WithNewAmount(RewardScaler::ScaleSoftCurrencyGeneric(
            tier.Reward->Amount(), RewardScaler::GetDefaultCurrencyScalingIndex(),
            SettingsStore::GetFloat(Model::Settings::EXPERT_EVENT_SOFT_CURRENCY_SCALE_MOD)));
    }
    return tiers;
}

Tiers GetScaledRewardTiers(Event const& event) {
    Tiers all;
    for (int bucket = 0; bucket <= GetMaxBucket(event); ++bucket)
        std::ranges::move(GetScaledRewardTiersForBucket(event, bucket), std::back_inserter(all));
    return all;
}

std::optional<Tier> GetCurrentRewardTier(Event const& event) {
    Tiers const tiers = GetScaledRewardTiersForBucket(event, GetPlayerCurrentBucket(event));
    // A bucket with a single tier has no other goal to show, so the progress is not looked at.
    if (tiers.size() == 1) return tiers.front();
    std::optional<Tier> next;
    // Strictly above the applied points: with tiers at 10, 30 and 60 and 10 applied, the next is
    // 30. Nothing is returned once the highest is reached.
    for (Tier const& tier : tiers)
        if (tier.BasePoints > event.Progress()->AppliedProgress && (!next || tier.BasePoints < next->BasePoints))
            next = tier;
    return next;
}

std::optional<Tier> GetLastEarnedRewardTier(Event const& event) {
    int const bucket = GetPlayerCurrentBucket(event);
    int const applied = event.Progress()->AppliedProgress;
    Tiers const tiers = GetScaledRewardTiersForBucket(event, bucket);
    if (tiers.empty()) return std::nullopt;
    if (tiers.size() == 1) return tiers.front();
    // Nothing in this bucket is reached yet, so the last earned tier lies one bucket back. After
    // the end of the event the bucket before was this same one, repeated. In the first bucket
    // there may be none, which gives an empty result.
    if (applied < tiers.front().BasePoints) {
        if (IsPlayerFinishedEvent(event)) return tiers.back();
        Tiers const before = GetScaledRewardTiersForBucket(event, bucket - 1);
        return before.empty() ? std::nullopt : std::optional(before.back());
    }
    return TopOf(ListExtensions::Filter(tiers, [&](Tier const& tier) { return tier.BasePoints <= applied; }));
}

std::optional<Tier> GetMaxRewardForBucket(Event const& event, int bucket) {
    return TopOf(event.RewardTiersForBucket(bucket));
}

int GetRankOfRewardTierWithinEvent(Event const& event, Tier const& tier) {
    return PlaceOf(tier, InOrder(event.GetCollectionRewardTiers()));
}

int GetRankOfRewardTierWithinBucket(Event const& event, Tier const& tier) {
    return PlaceOf(tier, InOrder(event.RewardTiersForBucket(tier.Bucket)));
}

// Counts in expert tiers. With experts in buckets 1 and 3, another reward in bucket 2 leads to the
// second and gives 2, while one in bucket 4 has no expert ahead and gives 0.
int GetLoggingTierOfRewardTier(Event const& event, Tier const& tier) {
    Tiers const experts = InOrder(ListExtensions::Filter(event.GetCollectionRewardTiers(), IsExpert));
    if (IsExpert(tier)) return PlaceOf(tier, experts);
    auto const next = std::ranges::find_if(experts, [&](Tier const& each) { return each.Bucket >= tier.Bucket; });
    return next == experts.end() ? 0 : static_cast<int>(next - experts.begin()) + 1;
}

GrantedRewardsData ApplyPoints(Event& event, Model::User& user, bool grantUserRewards) {
    // A copy, because the progress itself is overwritten further down and the old values are still
    // needed.
    auto const before = *event.Progress();
    if (before.UnAppliedProgress() < 1) return {};
    // Has to come before FollowPoints, which can't handle a bucket without size. The points stay
    // waiting, as nothing has been written yet.
    if (!CanBeFilled(event)) {
        Com::Tarv::Utilities::Log::Exception("ExpertEventHelper",
                                             "A bucket has no room for points: " + event.Reference());
        return {};
    }
    Way const way = FollowPoints(event, before.AppliedProgress, before.Progress, before.CurrentTierLoop);
    // Whether the player had finished must be asked before the loop is changed below.
    GrantedRewardsData result{.RewardTiers = way.Earned,
                              .WasPlayerFinishedBeforeGranting = IsPlayerFinishedEvent(event)};
    // Takes off the points that are still waiting, so the log can report them as the gain.
    int const overallBefore = Segments::GetOverallProgressForEvent(event) - before.UnAppliedProgress();
    std::string const segment = SegmentOf(event);

    // Progress and rewards are committed together, so that tiers are not saved as passed without
    // their rewards.
    Com::Tarv::Sqlite::Transaction transaction;
    event.Progress()->CurrentTierLoop = way.Bucket;
    event.Progress()->OverWriteProgressAndApply(way.Points);
    // Without granting, the result still lists the tiers that were passed, and only the granted
    // rewards stay empty.
    if (grantUserRewards) result.GrantedRewards = GrantAllRewardsFromTiers(event, user, way.Earned, segment);
    transaction.Commit();

    // Follows the commit. When the points reached no new tier, the log names the one earned
    // before.
    LogEventAddPoints(event, overallBefore, way.Earned.empty() ? GetLastEarnedRewardTier(event) : way.Earned.back());
    EventManager::Trigger(EventKeys::CollectionEventProgressApplied);
    return result;
}

// An owner of the expert who has no progress yet skips bucket 0, but only while both tests are
// off. Any applied point or finished bucket rules this out, so a second call changes nothing.
void FixInitialPlayerBucket(Event& event, bool isExpertOwned) {
    auto const progress = event.Progress();
    if (!isExpertOwned || progress->CurrentTierLoop != 0 || progress->AppliedProgress != 0 ||
        ABTests::IsActive(ABTests::MORE_FREQUENT_CHECKPOINTS_EXPERTS) ||
        ABTests::IsActive(ABTests::SEGMENT_EXPERT_EVENTS))
        return;
    progress->CurrentTierLoop = 1;
    progress->Write();
}

// Repairs applied points that have reached the size of their bucket, which ApplyPoints itself
// never leaves behind. With a size of 100, 130 applied and 20 waiting, it sets 99 as applied, adds
// 31 and applies them, which moves the player on with 30 points if the next bucket holds more. The
// 20 are added last and still wait.
void FixUserProgressForEventIfNeeded(Event& event, Model::User& user) {
    auto const expert = GetExpert(event);
    FixInitialPlayerBucket(event, expert && PlayerExpertStore::IsExpertOwned(expert->Reference));
    auto const top = GetMaxRewardForBucket(event, GetPlayerCurrentBucket(event));
    auto const before = *event.Progress();
    if (!top || top->BasePoints < 1 || before.AppliedProgress < top->BasePoints) return;

    Com::Tarv::Sqlite::Transaction transaction;
    // One short of the size, so at least one point is waiting and ApplyPoints doesn't return
    // early.
    event.Progress()->OverWriteProgressAndApply(top->BasePoints - 1);
    event.Progress()->AddProgress(before.AppliedProgress - top->BasePoints + 1);
    // Rewards are not granted here, since these points were already counted as applied.
    ApplyPoints(event, user, false);
    // Put back only now, so that they are applied later in the usual way, with their rewards.
    event.Progress()->AddProgress(before.UnAppliedProgress());
    transaction.Commit();
}

}
