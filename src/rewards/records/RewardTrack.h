// A ladder of rewards on a scale of points: milestones that come once, others that come again and again, or both.
#pragma once
#include "data/refdata/ReferenceStore.h"
#include "events/records/Segment.h"
#include "rewards/records/ItemAmountWithData.h"

namespace Model {

struct RewardTrackMilestone {
    int Milestone = 0;
    std::vector<ItemAmountWithData> Reward;

    bool HasReward() const { return !Reward.empty(); }
    bool operator==(RewardTrackMilestone const&) const = default;
};

struct RepeatingRewardTrackMilestone {
    int FirstMilestone = 0;
    int RepeatingInverval = 0;
    std::vector<ItemAmountWithData> Reward;

    RewardTrackMilestone AsOneTimeMilestone(std::int64_t repetition) const;
};

struct RewardTrack {
    std::string Reference;
    int InitialProgress = 0;
    std::vector<RewardTrackMilestone> OneTimeRewards; // in any order
    std::vector<RepeatingRewardTrackMilestone> RepeatingRewards;
    std::optional<Model::Segment> Segment; // picks one of several tracks for a player

    bool HasFiniteRewardTrack() const { return !OneTimeRewards.empty(); }
    bool IsInfiniteRewardTrack() const { return !RepeatingRewards.empty(); }
    bool IsFiniteRewardTrack() const { return HasFiniteRewardTrack() && !IsInfiniteRewardTrack(); }
    // None without milestones that come once.
    RewardTrackMilestone const* MaxOneTimeRewardTrackMilestone() const;
    std::vector<ItemAmountWithData> OneTimeRewardsItems() const;
    // Each pattern once.
    std::vector<ItemAmountWithData> RepeatingRewardsItems() const;

    // In ascending order, both ends included.
    std::vector<RewardTrackMilestone> MilestonesBetween(std::int64_t start, std::int64_t end) const;
    // The first one above so many points.
    std::optional<RewardTrackMilestone> NextMilestoneFrom(std::int64_t progress) const;

    // Its place among all milestones in ascending order.
    static constexpr std::uint32_t NOT_ON_TRACK = UINT32_MAX;
    std::uint32_t IndexOf(RewardTrackMilestone const& milestone) const;
    bool Contains(RewardTrackMilestone const& milestone) const { return IndexOf(milestone) != NOT_ON_TRACK; }
};

}

template <> struct Describe<Model::RewardTrackMilestone> {
    static constexpr std::string_view name = "RewardTrackMilestone";
    static constexpr FieldList fields{
        Member<&Model::RewardTrackMilestone::Milestone>,
        Member<&Model::RewardTrackMilestone::Reward>,
    };
};

template <> struct Describe<Model::RepeatingRewardTrackMilestone> {
    static constexpr std::string_view name = "RepeatingRewardTrackMilestone";
    static constexpr FieldList fields{
        Member<&Model::RepeatingRewardTrackMilestone::FirstMilestone>,
        Member<&Model::RepeatingRewardTrackMilestone::RepeatingInverval>,
        Member<&Model::RepeatingRewardTrackMilestone::Reward>,
    };
};

template <> struct Describe<Model::RewardTrack> {
    static constexpr std::string_view name = "RewardTrack";
    static constexpr FieldList fields{
        Member<&Model::RewardTrack::Reference>,      Member<&Model::RewardTrack::InitialProgress>,
        Member<&Model::RewardTrack::OneTimeRewards>, Member<&Model::RewardTrack::RepeatingRewards>,
        Member<&Model::RewardTrack::Segment>,
    };
};

struct RewardTrackStore : ReferenceStore<Model::RewardTrack> {};
