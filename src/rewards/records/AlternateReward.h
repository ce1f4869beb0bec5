// What a player gets instead of a cosmetic that is owned already; perhaps so many of it, drawn by chance.
#pragma once
#include "data/refdata/ReferenceStore.h"
#include "rewards/records/ItemAmountWithData.h"

namespace Model {

struct AlternateReward {
    std::string Reference;
    ItemAmountWithData Alternate;
    int OverrideMinValue = 0;
    int OverrideMaxValue = 0; // included

    bool ShouldUseRange() const { return OverrideMinValue >= 1 && OverrideMaxValue > 0; }
};

}

template <> struct Describe<Model::AlternateReward> {
    static constexpr std::string_view name = "AlternateReward";
    static constexpr FieldList fields{
        Member<&Model::AlternateReward::Reference>,
        Member<&Model::AlternateReward::Alternate>,
        Member<&Model::AlternateReward::OverrideMinValue>,
        Member<&Model::AlternateReward::OverrideMaxValue>,
    };
};

struct AlternateRewardStore : ReferenceStore<Model::AlternateReward> {
    // The last resort of every chain of alternates.
    static constexpr char const* DEFAULT = "default_alternate";
};
