// The ladder of one of the player's first events, as he stands on it. Tier 0 is the start; each milestone of the
// event's reward track is a tier above it.
#pragma once
#include "events/streaks/firststeps/PlayerEarlyEngagementEventProgress.h"
#include "rewards/records/ItemAmountWithData.h"

struct EarlyEngagementEventLadderTier {
    int TierIndex = 0;
    int ProgressNeeded = 0;
    std::vector<Model::ItemAmountWithData> Rewards;

    // What is shown of them; none on the first tier.
    std::optional<Model::ItemAmountWithData> MainReward() const;
};

class EarlyEngagementEventLadder {
public:
    using Tier = EarlyEngagementEventLadderTier;

    explicit EarlyEngagementEventLadder(Model::PlayerEarlyEngagementEventProgress const& progress);

    Model::PlayerEarlyEngagementEventProgress const& Player() const { return player; }
    std::vector<Tier> const& Tiers() const { return tiers; }

    Tier const& HighestRewardableTierForProgress() const;
    // The one that the player is on the way to; none once all are reached.
    Tier const* CurrentTier() const;

    bool HasClaimableReward() const {
        return player.LastClaimedRewardTier < HighestRewardableTierForProgress().TierIndex;
    }
    bool AreAllRewardsClaimed() const { return player.LastClaimedRewardTier >= tiers.back().TierIndex; }
    bool PlayerHasEnoughPointsToFinishEvent() const { return player.CurrentProgress >= tiers.back().ProgressNeeded; }

    // Those of the last tier when all are claimed.
    int PointsNeededForNextUnclaimedTier() const;
    int PointsNeededForCurrentClaimedTier() const;

    // Above the first and up to the second.
    std::vector<Tier> TiersToGrant(int currentTierIndex, int newTierIndex) const;

private:
    Model::PlayerEarlyEngagementEventProgress player;
    std::vector<Tier> tiers; // in ascending order
};
