/*
 * Turns a track's one-time and repeating milestones into plain lists. MilestonesBetween does the
 * main work: it expands each pattern into the occurrences within a range and sorts them in with
 * the one-time milestones. NextMilestoneFrom and IndexOf are built on that list, so they share its
 * order. Sums are done in 64 bits, because points plus an interval may exceed int.
 */
#include "rewards/records/RewardTrack.h"

namespace Model {
namespace {
template <class Milestones> std::vector<ItemAmountWithData> RewardsOfAll(Milestones const& milestones) {
    std::vector<ItemAmountWithData> rewards;
    for (auto const& milestone : milestones)
        rewards.insert(rewards.end(), milestone.Reward.begin(), milestone.Reward.end());
    return rewards;
}

// The number of the first occurrence that is not below so many points.
std::int64_t FirstOccurrenceFrom(RepeatingRewardTrackMilestone const& pattern, std::int64_t points) {
    std::int64_t const ahead = std::max<std::int64_t>(points - pattern.FirstMilestone, 0);
    // Division rounded up. With a first milestone of 100 and an interval of 50, 160 points give
    // (60 + 49) / 50 = 2, the occurrence at 200. The interval must be above 0; the caller sees to
    // that.
    return (ahead + pattern.RepeatingInverval - 1) / pattern.RepeatingInverval;
}
}

RewardTrackMilestone RepeatingRewardTrackMilestone::AsOneTimeMilestone(std::int64_t repetition) const {
    std::int64_t const points = FirstMilestone + repetition * RepeatingInverval;
    return {static_cast<int>(std::clamp<std::int64_t>(points, INT32_MIN, INT32_MAX)), Reward};
}

RewardTrackMilestone const* RewardTrack::MaxOneTimeRewardTrackMilestone() const {
    if (OneTimeRewards.empty()) return nullptr;
    // Points into OneTimeRewards, so it is valid only as long as that vector isn't changed.
    return &*std::ranges::max_element(OneTimeRewards, {}, &RewardTrackMilestone::Milestone);
}

std::vector<ItemAmountWithData> RewardTrack::OneTimeRewardsItems() const { return RewardsOfAll(OneTimeRewards); }
std::vector<ItemAmountWithData> RewardTrack::RepeatingRewardsItems() const { return RewardsOfAll(RepeatingRewards); }

std::vector<RewardTrackMilestone> RewardTrack::MilestonesBetween(std::int64_t start, std::int64_t end) const {
    // Occurrences beyond INT32_MAX would all be clamped to that one value, so the range stops
    // there.
    end = std::min<std::int64_t>(end, INT32_MAX);
    std::vector<RewardTrackMilestone> found;
    auto const addWithin = [&](RewardTrackMilestone const& milestone) {
        if (milestone.Milestone >= start && milestone.Milestone <= end) found.push_back(milestone);
    };
    std::ranges::for_each(OneTimeRewards, addWithin);
    for (auto const& pattern : RepeatingRewards) {
        // A pattern that doesn't move on comes once.
        if (pattern.RepeatingInverval <= 0) {
            addWithin(pattern.AsOneTimeMilestone(0));
            continue;
        }
        // Stop is the first occurrence past the end. For 100 and every 50, the range 120 to 200
        // gives k = 1 and 2, so 150 and 200.
        for (auto k = FirstOccurrenceFrom(pattern, start), stop = FirstOccurrenceFrom(pattern, end + 1); k < stop; ++k)
            found.push_back(pattern.AsOneTimeMilestone(k));
    }
    // Stable, so at equal points one-time milestones stay ahead of repeating ones and indices
    // don't change between calls.
    std::ranges::stable_sort(found, {}, &RewardTrackMilestone::Milestone);
    return found;
}

std::optional<RewardTrackMilestone> RewardTrack::NextMilestoneFrom(std::int64_t progress) const {
    // Far enough for the next occurrence of every pattern.
    std::int64_t end = HasFiniteRewardTrack() ? MaxOneTimeRewardTrackMilestone()->Milestone : 0;
    for (auto const& pattern : RepeatingRewards)
        end = std::max<std::int64_t>({end, pattern.FirstMilestone, progress + pattern.RepeatingInverval});
    // For 100 and every 50, progress 160 searches 161 to 210 and finds 200.
    auto const ahead = MilestonesBetween(progress + 1, end);
    return ahead.empty() ? std::nullopt : std::optional(ahead.front());
}

std::uint32_t RewardTrack::IndexOf(RewardTrackMilestone const& milestone) const {
    auto const ordered = MilestonesBetween(INT32_MIN, milestone.Milestone);
    // Matches points and rewards, so a copy is found too; of equal milestones the first counts.
    auto const found = std::ranges::find(ordered, milestone);
    return found == ordered.end() ? NOT_ON_TRACK : static_cast<std::uint32_t>(found - ordered.begin());
}

}
