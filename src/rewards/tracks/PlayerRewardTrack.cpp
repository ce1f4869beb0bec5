/*
 * Works out from three point counts what a player has reached on a track, what is paid and what is
 * still open. Milestones are measured in points, and the unclaimed ones lie above `RewardsClaimed`
 * and up to `ProgressMade`; the queries for unclaimed rewards build on that range. Nothing here
 * changes the counts after construction.
 */
#include "rewards/tracks/PlayerRewardTrack.h"

namespace Model {

// A negative initial progress counts as 0, since the cast would turn -1 into more than four
// billion points.
PlayerRewardTrack::PlayerRewardTrack(RewardTrackStore::Row track)
    : PlayerRewardTrack(track, static_cast<std::uint32_t>(std::max(track->InitialProgress, 0)), 0, 0) {}

PlayerRewardTrack::PlayerRewardTrack(RewardTrackStore::Row track, std::uint32_t made, std::uint32_t claimed,
                                     std::uint32_t observed)
    : RewardTrack(std::move(track))
    , ProgressMade(made)
    , RewardsClaimed(claimed)
    , ProgressObserved(observed) {}

bool PlayerRewardTrack::IsAtMaxProgressMade() const {
    if (RewardTrack->IsInfiniteRewardTrack()) return false;
    auto const* last = RewardTrack->MaxOneTimeRewardTrackMilestone();
    return !last || std::cmp_greater_equal(ProgressMade, last->Milestone);
}

std::uint32_t PlayerRewardTrack::PointsEarnableAfterLimit(std::uint32_t points) const {
    if (!RewardTrack->IsFiniteRewardTrack()) return points;
    // With the last milestone at 100 and 90 points made, 25 more give 10. At 120 made the room is
    // -20, which needs the signed type, and the answer is 0.
    std::int64_t const room = std::int64_t{RewardTrack->MaxOneTimeRewardTrackMilestone()->Milestone} - ProgressMade;
    return static_cast<std::uint32_t>(std::clamp<std::int64_t>(room, 0, points));
}

std::uint32_t PlayerRewardTrack::HighestClaimableMilestoneNumberForProgress(std::uint32_t progress) const {
    auto const reached = RewardTrack->MilestonesBetween(0, progress);
    // With milestones at 10, 20 and 30, a progress of 25 last reached the one at 20: index 1, so
    // number 2.
    return reached.empty() ? 1 : RewardTrack->IndexOf(reached.back()) + 1;
}

bool PlayerRewardTrack::HasNotClaimedAllRewards() const {
    auto const* last = RewardTrack->MaxOneTimeRewardTrackMilestone();
    return RewardTrack->IsInfiniteRewardTrack() || (last && std::cmp_less(RewardsClaimed, last->Milestone));
}

std::vector<RewardTrackMilestone> PlayerRewardTrack::UnclaimedMilestones() const {
    // The milestone exactly at `RewardsClaimed` is paid already, hence the 1: with 20 claimed and
    // 45 made, the range starts at 21.
    return RewardTrack->MilestonesBetween(std::int64_t{RewardsClaimed} + 1, ProgressMade);
}

bool PlayerRewardTrack::HasUnclaimedReward() const {
    return std::ranges::any_of(UnclaimedMilestones(), &RewardTrackMilestone::HasReward);
}

std::vector<std::pair<RewardTrackMilestone, ItemAmountWithData>> PlayerRewardTrack::UnclaimedRewards() const {
    std::vector<std::pair<RewardTrackMilestone, ItemAmountWithData>> rewards;
    for (auto const& milestone : UnclaimedMilestones())
        for (auto const& reward : milestone.Reward)
            rewards.emplace_back(milestone, reward.ReplaceWithAltIfCannotEarnMore());
    return rewards;
}

}
