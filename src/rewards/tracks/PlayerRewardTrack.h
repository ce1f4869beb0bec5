// How far a player has come on a reward track. It is a value: change it, then write it to the store.
#pragma once
#include "rewards/records/RewardTrack.h"

namespace Model {

struct PlayerRewardTrack {
    RewardTrackStore::Row RewardTrack;
    std::uint32_t ProgressMade = 0;
    std::uint32_t RewardsClaimed = 0;   // milestones up to so many points are paid
    std::uint32_t ProgressObserved = 0; // what the screens have shown

    PlayerRewardTrack() = default;
    // At the track's initial progress.
    explicit PlayerRewardTrack(RewardTrackStore::Row track);
    PlayerRewardTrack(RewardTrackStore::Row track, std::uint32_t made, std::uint32_t claimed, std::uint32_t observed);

    bool IsAtMaxProgressMade() const;
    // How many of these points still fit on the track.
    std::uint32_t PointsEarnableAfterLimit(std::uint32_t points) const;
    // Counted from 1, which is also the answer before the first milestone.
    std::uint32_t HighestClaimableMilestoneNumberForProgress(std::uint32_t progress) const;

    bool HasNotClaimedAllRewards() const;
    std::vector<RewardTrackMilestone> UnclaimedMilestones() const;
    bool HasUnclaimedReward() const;
    // Already replaced where the player can't earn more of them.
    std::vector<std::pair<RewardTrackMilestone, ItemAmountWithData>> UnclaimedRewards() const;
};

}
