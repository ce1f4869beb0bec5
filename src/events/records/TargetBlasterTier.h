// One rung of the target blaster: so many right answers in one match.
#pragma once
#include "data/refdata/Models.h"
#include "engine/values/Describe.h"
#include "rewards/records/ItemAmountWithData.h"

#include <optional>

namespace Model {

struct TargetBlasterTier {
    int Target = 0; // also the number of questions of the match
    std::optional<ItemAmountWithData> Reward;
    int SaveCost = 0;                      // hard currency that keeps the tier after a lost match
    int JumpQuestionLastTierAvailable = 0; // the last question, from 1, that may be jumped
};

}

template <> struct Describe<Model::TargetBlasterTier> {
    static constexpr std::string_view name = "TargetBlasterTier";
    static constexpr std::tuple fields{
        Field{"target", &Model::TargetBlasterTier::Target},
        Field{"reward", &Model::TargetBlasterTier::Reward},
        Field{"save_cost", &Model::TargetBlasterTier::SaveCost},
        Field{"jump_question_last_tier_available", &Model::TargetBlasterTier::JumpQuestionLastTierAvailable},
    };
};
