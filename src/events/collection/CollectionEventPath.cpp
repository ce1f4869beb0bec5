// The part of LiveCollectionEvent that follows the player along the path of rewards.
#include "core/collections/ListExtensions.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "data/local/Transaction.h"
#include "events/collection/CollectionEventRewardSegmentHelper.h"
#include "events/collection/LiveCollectionEvent.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "player/User.h"

// References without a row in the store are dropped, so the result can be shorter than the list of
// references.
std::vector<CollectionEventRewardSegmentStore::Row> LiveCollectionEvent::RewardSegments() const {
    return ListExtensions::WithoutNullElements(
        ListExtensions::Map(Row().RewardSegmentsReference, CollectionEventRewardSegmentStore::Get));
}

LiveCollectionEvent::Tiers LiveCollectionEvent::GetCollectionRewardTiers() const {
    return CollectionEventRewardSegmentHelper::GetSegmentedRewardsForEvent(*this);
}

LiveCollectionEvent::Tiers LiveCollectionEvent::RewardTiersForBucket(int bucket) const {
    return ListExtensions::Filter(GetCollectionRewardTiers(), [&](auto const& tier) { return tier.Bucket == bucket; });
}

// Finds the first tier whose requirement lies above the applied progress; a requirement met
// exactly counts as passed. With tiers at 10, 25 and 50 and 25 points applied, the index is 2.
// Once all are passed it equals the number of tiers, so callers have to check it before indexing.
int LiveCollectionEvent::NextRewardTierIndex() const {
    Tiers const tiers = GetCollectionRewardTiers();
    auto const progress = Progress();
    auto const next = std::ranges::find_if(tiers, [&](auto const& tier) {
        return tier.GetScaledRequirements(progress->CurrentTierLoop) > progress->AppliedProgress;
    });
    return static_cast<int>(next - tiers.begin());
}

// An event without tiers doesn't count as claimed, although its next index of 0 equals its count.
bool LiveCollectionEvent::AllRewardTiersClaimed() const {
    auto const count = std::ssize(GetCollectionRewardTiers());
    return count > 0 && NextRewardTierIndex() >= count;
}

// Past the end of the path this stays on the last tier. The empty check has to come first, as
// size() - 1 would wrap around on an empty list.
std::optional<Model::CollectionRewardTier> LiveCollectionEvent::NextOrLastTier() const {
    Tiers const tiers = GetCollectionRewardTiers();
    if (tiers.empty()) return std::nullopt;
    return tiers[std::min<std::size_t>(NextRewardTierIndex(), tiers.size() - 1)];
}

// After the last tier this keeps returning that tier's requirement, and it is 0 if there are no
// tiers.
int LiveCollectionEvent::PointsRequiredForNextRewardTier() const {
    auto const tier = NextOrLastTier();
    return tier ? tier->GetScaledRequirements(Progress()->CurrentTierLoop) : 0;
}

int LiveCollectionEvent::CurrentRewardBucket() const {
    auto const tier = NextOrLastTier();
    return tier ? tier->Bucket : 0;
}

// Measures the stretch between the previous tier and the next. With tiers at 10 and 30, 15 points
// give (15 - 10) / (30 - 10) = 0.25. A finished path gives 0.
float LiveCollectionEvent::GetPercentageTowardsNextRewardTier(bool useUnappliedProgress) const {
    Tiers const tiers = GetCollectionRewardTiers();
    int const next = NextRewardTierIndex();
    if (next >= std::ssize(tiers)) return 0;
    auto const progress = Progress();
    int const from = next == 0 ? 0 : tiers[next - 1].GetScaledRequirements(progress->CurrentTierLoop);
    int const to = tiers[next].GetScaledRequirements(progress->CurrentTierLoop);
    // The next tier is chosen by applied progress in either case, so unapplied points can go
    // beyond it; the clamp then holds the result at 1.
    int const points = useUnappliedProgress ? progress->Progress : progress->AppliedProgress;
    return from == to ? 0 : std::clamp(static_cast<float>(points - from) / static_cast<float>(to - from), 0.f, 1.f);
}

// Compares all points with a tier chosen by the applied ones: 8 applied, 12 in all and a tier at
// 10 give true. The check for claimed tiers is needed because NextOrLastTier stays on the last
// tier, which would otherwise count as reached again.
bool LiveCollectionEvent::HasReachedNextTier() const {
    return NextOrLastTier() && !AllRewardTiersClaimed() && Progress()->Progress >= PointsRequiredForNextRewardTier();
}

// HasProgress comes first, since the claimed check reads the progress.
bool LiveCollectionEvent::HasFinishedPathForGood() const {
    return HasProgress() && !CanRepeat() && AllRewardTiersClaimed();
}

bool LiveCollectionEvent::HasNews() const {
    return Progress()->UnAppliedProgress() > 0 || HasReachedNextTier() ||
           (HasMetRewardedAdRequirements() && !HasFinishedPathForGood());
}

// Cycles count from 0, and a MaxReplay below 1 sets no limit. With a MaxReplay of 3, cycles 0, 1
// and 2 return true and cycle 3 false.
bool LiveCollectionEvent::CanRepeatFromCycle(int cycle) const {
    return Row().IsRepeatable && (Row().MaxReplay < 1 || cycle < Row().MaxReplay);
}

// Claims the tiers reached since the last call, starts the next cycle if the path is finished and
// may repeat, and reports what changed. One call finishes one cycle at most. Without tiers it
// returns an empty result and touches nothing.
LiveCollectionEvent::ApplyPointsResultData LiveCollectionEvent::ApplyPointsForCycle(Model::User& user) {
    Tiers const tiers = GetCollectionRewardTiers();
    if (tiers.empty()) return {};
    // Recorded before anything is claimed, because claiming applies the progress and the old
    // applied points would be lost.
    ApplyPointsResultData result{.InitialPts = Progress()->AppliedProgress,
                                 .StartActiveRewardTierIdx = ActiveRewardTierIndex(),
                                 .StartCycle = Progress()->CurrentTierLoop,
                                 .FinalPts = Progress()->Progress,
                                 .InitialUnappliedProgress = Progress()->UnAppliedProgress()};

    Com::Tarv::Sqlite::Transaction transaction;
    ClaimTiersReached(user, tiers, result);
    result.FinalActiveRewardTierIdx = ActiveRewardTierIndex();
    if (result.ReachedLastTier && CanRepeat()) {
        // The result ends at the path's length. With a path of 100 and 130 points, FinalPts
        // becomes 100 and the other 30 go on to the next cycle.
        result.FinalPts = tiers.back().GetScaledRequirements(result.StartCycle);
        RollOver(result.FinalPts);
    }
    Model::CosmeticItemSources::RememberSource(result.GrantedRewards.GrantedItems, Reference());
    transaction.Commit();
    // Triggered after the commit, so that listeners find the claims already stored.
    EventManager::Trigger(EventKeys::CollectionEventProgressApplied);

    result.Bucket = tiers[result.FinalActiveRewardTierIdx].Bucket;
    result.PtsToNextTier = PointsRequiredForNextRewardTier() - result.FinalPts;
    result.PtsAdded = result.FinalPts - result.InitialPts;
    result.UnappliedProgressLeft = Progress()->UnAppliedProgress();
    result.FinalCycle = Progress()->CurrentTierLoop;
    result.AdRewardAmount = PointsForRewardedAd();
    return result;
}

// A tier is claimed if its requirement lies above InitialPts and not above FinalPts. Going from 8
// to 30 with tiers at 10, 25 and 50 claims the first two.
void LiveCollectionEvent::ClaimTiersReached(Model::User& user, Tiers const& tiers, ApplyPointsResultData& result) {
    auto const segment = CollectionEventRewardSegmentHelper::GetEventRewardSegmentForCurrentPlayerSegment(*this);
    TransactionData data("event_tier_reward_claim", GetLoggingReference());
    data.Data.SetEventClass(GetLoggingClass()).SetSegment(segment->Reference).SetTime(result.StartCycle + 1);

    // Has to come before the rewards are granted: points that a reward brings lie beyond FinalPts,
    // and applying them here would pass over their tiers.
    Progress()->ApplyProgress();
    result.RewardTier = result.StartActiveRewardTierIdx;
    for (auto const& tier : tiers) {
        int const required = tier.GetScaledRequirements(result.StartCycle);
        if (required <= result.InitialPts || required > result.FinalPts) continue;
        // Counted before the reward is looked up, so a tier without a reward still moves the index
        // and can still finish the path.
        ++result.RewardTier;
        // Compares addresses, which works because the loop takes the tiers by reference.
        result.ReachedLastTier = &tier == &tiers.back();
        auto const reward = tier.GetReward(Row(), result.StartCycle);
        if (!reward) continue;
        data.Data.SetTier(tier.Bucket).SetRewardTier(result.RewardTier).SetPointsEarned(required);
        result.GrantedRewards.Append(user.Grant(*reward, data, true));
    }
}

// The rest is read only now: a tier's gift box may have held points, too.
void LiveCollectionEvent::RollOver(int pathLength) {
    auto const progress = Progress();
    // Has to be worked out before the progress is overwritten with 0 below.
    int const rest = progress->Progress - pathLength;
    ++progress->CurrentTierLoop;
    progress->OverWriteProgressAndApply(0);
    progress->AddProgress(rest);
}

// Joins two results into one: the start comes from this one, the end from the newer, and the
// points add up, so 30 and then 20 give 50.
LiveCollectionEvent::ApplyPointsResultData&
LiveCollectionEvent::ApplyPointsResultData::UpdateWithNewerResult(ApplyPointsResultData const& newer) {
    ApplyPointsResultData merged = newer;
    merged.GrantedRewards = GrantedRewards;
    merged.InitialPts = InitialPts;
    merged.StartActiveRewardTierIdx = StartActiveRewardTierIdx;
    merged.StartCycle = StartCycle;
    merged.PtsAdded += PtsAdded;
    return *this = std::move(merged);
}

std::vector<LiveCollectionEvent::RewardOverrideWithTierIdx> LiveCollectionEvent::GetAllSpecialRewards() const {
    if (!Row().IsRepeatable) return {};
    std::vector<RewardOverrideWithTierIdx> specials;
    Tiers const tiers = GetCollectionRewardTiers();
    for (int index = 0; index < std::ssize(tiers); ++index)
        for (auto const& special : tiers[index].RepeatRewardOverrides)
            specials.push_back({special.Reward, tiers[index], special.Cycle, index});
    // The sort is stable, so rewards of the same cycle stay in path order.
    std::ranges::stable_sort(specials, {}, &RewardOverrideWithTierIdx::Cycle);
    return specials;
}

std::vector<LiveCollectionEvent::RewardOverrideWithTierIdx>
LiveCollectionEvent::GetAllInterestingSpecialRewards() const {
    auto specials = GetAllSpecialRewards();
    std::erase_if(specials, [&](auto const& one) { return !one.Tier.IsInterestingSpecialReward(Row(), one.Cycle); });
    // These are copies, so swapping a reward leaves the tiers as they are. Items remembered as
    // coming from this event, as ApplyPointsForCycle does on claiming, keep their own reward even
    // if the player can't earn more of them.
    for (auto& special : specials)
        if (!Model::CosmeticItemSources::IsItemFromSource(special.Reward.ItemReference, Reference()))
            special.Reward = special.Reward.ReplaceWithAltIfCannotEarnMore();
    return specials;
}
