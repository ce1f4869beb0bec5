// A rung of the target ladder: answer so many questions in one match to climb on.
#pragma once
#include "data/refdata/Models.h"
#include "engine/values/Describe.h"
#include "rewards/records/ItemAmountWithData.h"

namespace Model {

struct TargetBlasterTier {
    int Target = 0; // right answers, and the questions of a match on this rung
    ItemAmountWithData Reward;
    int SaveCost = 0;                      // hard currency that keeps the rung after a lost match
    int JumpQuestionLastTierAvailable = 0; // the last question, from 1, that may be jumped
};

}

template <> struct Describe<Model::TargetBlasterTier> {
    static constexpr std::string_view name = "TargetBlasterTier";
    static constexpr FieldList fields{
        Member<&Model::TargetBlasterTier::Target>,
        Member<&Model::TargetBlasterTier::Reward>,
        Member<&Model::TargetBlasterTier::SaveCost>,
        Member<&Model::TargetBlasterTier::JumpQuestionLastTierAvailable>,
    };
};
