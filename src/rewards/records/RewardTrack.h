// A ladder of rewards on a scale of points: milestones that come once, others that come again and again, or both.
#pragma once
#include "data/refdata/ReferenceStore.h"
#include "events/records/Segment.h"
#include "rewards/records/ItemAmountWithData.h"

namespace Model {

struct RewardTrackMilestone {
    int Milestone = 0;
    std::vector<ItemAmountWithData> Reward;
};

struct RepeatingRewardTrackMilestone {
    int FirstMilestone = 0;
    int RepeatingInverval = 0;
    std::vector<ItemAmountWithData> Reward;
};

struct RewardTrack {
    std::string Reference;
    int InitialProgress = 0;
    std::vector<RewardTrackMilestone> OneTimeRewards; // in any order
    std::vector<RepeatingRewardTrackMilestone> RepeatingRewards;
    std::optional<Model::Segment> Segment; // picks one of several tracks for a player
};

}

template <> struct Describe<Model::RewardTrackMilestone> {
    static constexpr std::string_view name = "RewardTrackMilestone";
    static constexpr FieldList fields{
        Field{"milestone", &Model::RewardTrackMilestone::Milestone},
        Field{"reward", &Model::RewardTrackMilestone::Reward},
    };
};

template <> struct Describe<Model::RepeatingRewardTrackMilestone> {
    static constexpr std::string_view name = "RepeatingRewardTrackMilestone";
    static constexpr FieldList fields{
        Field{"first_milestone", &Model::RepeatingRewardTrackMilestone::FirstMilestone},
        Field{"repeating_inverval", &Model::RepeatingRewardTrackMilestone::RepeatingInverval},
        Field{"reward", &Model::RepeatingRewardTrackMilestone::Reward},
    };
};

template <> struct Describe<Model::RewardTrack> {
    static constexpr std::string_view name = "RewardTrack";
    static constexpr FieldList fields{
        Field{"reference", &Model::RewardTrack::Reference},
        Field{"initial_progress", &Model::RewardTrack::InitialProgress},
        Field{"one_time_rewards", &Model::RewardTrack::OneTimeRewards},
        Field{"repeating_rewards", &Model::RewardTrack::RepeatingRewards},
        Field{"segment", &Model::RewardTrack::Segment},
    };
};

struct RewardTrackStore : ReferenceStore<Model::RewardTrack> {};
