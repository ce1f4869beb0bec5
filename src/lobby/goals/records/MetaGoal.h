// The goal above the goals: claimed goals add points to it. A pool hands its meta goals out one after the other.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "rewards/records/ItemAmountWithData.h"

namespace Model {

struct MetaGoal {
    std::string Reference;
    std::string GoalPoolReference;
    std::optional<ItemAmountWithData> Reward;
    int GoalRequirement = 0; // points
    int MaxActivations = 0;
    int Order = 0; // in an ordered pool, the lowest first
};

struct MetaGoalPool {
    std::string Reference;
    bool IsOrdered = false; // if not, by chance
    bool CanReset = false;  // starts over when nothing is left

    bool HasTimeLimit() const;
};

}

template <> struct Describe<Model::MetaGoal> {
    static constexpr std::string_view name = "MetaGoal";
    static constexpr FieldList fields{
        Field{"reference", &Model::MetaGoal::Reference},
        Field{"goal_pool_reference", &Model::MetaGoal::GoalPoolReference, To<Model::MetaGoalPool>},
        Field{"reward", &Model::MetaGoal::Reward},
        Field{"goal_requirement", &Model::MetaGoal::GoalRequirement},
        Field{"max_activations", &Model::MetaGoal::MaxActivations},
        Field{"order", &Model::MetaGoal::Order},
    };
};

template <> struct Describe<Model::MetaGoalPool> {
    static constexpr std::string_view name = "MetaGoalPool";
    static constexpr FieldList fields{
        Field{"reference", &Model::MetaGoalPool::Reference},
        Field{"is_ordered", &Model::MetaGoalPool::IsOrdered},
        Field{"can_reset", &Model::MetaGoalPool::CanReset},
    };
};

struct MetaGoalStore : ReferenceStore<Model::MetaGoal> {};
struct MetaGoalPoolStore : ReferenceStore<Model::MetaGoalPool> {};
