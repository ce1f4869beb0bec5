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
        Member<&Model::MetaGoal::Reference>,      Member<&Model::MetaGoal::GoalPoolReference, To<Model::MetaGoalPool>>,
        Member<&Model::MetaGoal::Reward>,         Member<&Model::MetaGoal::GoalRequirement>,
        Member<&Model::MetaGoal::MaxActivations>, Member<&Model::MetaGoal::Order>,
    };
};

template <> struct Describe<Model::MetaGoalPool> {
    static constexpr std::string_view name = "MetaGoalPool";
    static constexpr FieldList fields{
        Member<&Model::MetaGoalPool::Reference>,
        Member<&Model::MetaGoalPool::IsOrdered>,
        Member<&Model::MetaGoalPool::CanReset>,
    };
};

struct MetaGoalStore : ReferenceStore<Model::MetaGoal> {};
struct MetaGoalPoolStore : ReferenceStore<Model::MetaGoalPool> {};
