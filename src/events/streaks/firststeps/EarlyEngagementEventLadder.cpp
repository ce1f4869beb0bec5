/*
 * Builds the tiers from the event's reward track and compares them with a copy of the player's
 * progress. Points decide which tiers are reached, LastClaimedRewardTier which are paid, and the
 * two are kept apart. The copy does not follow later writes to the record.
 */
#include "events/streaks/firststeps/EarlyEngagementEventLadder.h"

#include "core/collections/ListExtensions.h"
#include "rewards/records/RewardTrack.h"

std::optional<Model::ItemAmountWithData> EarlyEngagementEventLadderTier::MainReward() const {
    return Rewards.empty() ? std::nullopt : std::optional(Rewards.front());
}

EarlyEngagementEventLadder::EarlyEngagementEventLadder(Model::PlayerEarlyEngagementEventProgress const& progress)
    : player(progress)
    , tiers{{}} {
    auto const track = RewardTrackStore::Get(player.AssociatedEvent->RewardTrackReference);
    if (!track) return;
    for (auto const& milestone : track->OneTimeRewards)
        tiers.push_back({static_cast<int>(tiers.size()), milestone.Milestone, milestone.Reward});
}

EarlyEngagementEventLadder::Tier const& EarlyEngagementEventLadder::HighestRewardableTierForProgress() const {
    // Searched from the top: with those milestones, 12 points give tier 2.
    auto const reached = std::ranges::find_if(
        tiers.rbegin(), tiers.rend(), [&](Tier const& tier) { return tier.ProgressNeeded <= player.CurrentProgress; });
    return reached == tiers.rend() ? tiers.front() : *reached;
}

EarlyEngagementEventLadder::Tier const* EarlyEngagementEventLadder::CurrentTier() const {
    // Strictly more, so exactly 10 points have reached tier 2 and lead on to tier 3.
    auto const next =
        std::ranges::find_if(tiers, [&](Tier const& tier) { return tier.ProgressNeeded > player.CurrentProgress; });
    return next == tiers.end() ? nullptr : &*next;
}

int EarlyEngagementEventLadder::PointsNeededForNextUnclaimedTier() const {
    auto const next =
        std::ranges::find_if(tiers, [&](Tier const& tier) { return tier.TierIndex > player.LastClaimedRewardTier; });
    return next == tiers.end() ? tiers.back().ProgressNeeded : next->ProgressNeeded;
}

int EarlyEngagementEventLadder::PointsNeededForCurrentClaimedTier() const {
    // A stored tier beyond a shorter track would index past the end: 5 becomes 3 when tier 3 is
    // the last.
    int const claimed = std::clamp(player.LastClaimedRewardTier, 0, tiers.back().TierIndex);
    return tiers[claimed].ProgressNeeded;
}

std::vector<EarlyEngagementEventLadderTier> EarlyEngagementEventLadder::TiersToGrant(int currentTierIndex,
                                                                                     int newTierIndex) const {
    return ListExtensions::Filter(
        tiers, [&](Tier const& tier) { return tier.TierIndex > currentTierIndex && tier.TierIndex <= newTierIndex; });
}
