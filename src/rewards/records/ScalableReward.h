// A reward that keeps its worth: soft currency as a multiple of what a match on the player's highest stage costs,
// whatever the discounts of the day.
#pragma once
#include "data/refdata/ReferenceStore.h"
#include "rewards/records/ItemAmountWithData.h"

namespace Model {

struct ScalableReward {
    std::string Reference;
    ItemAmountWithData NonScaledReward;
    float SoftCurrencyRewardAsMultipleOfHUSCost = 0; // 0 or less: the reward as it stands

    ItemAmountWithData GetReward(Stage const& highestUnlocked, BetScale const* highestUnlockedBet = nullptr) const;
};

}

template <> struct Describe<Model::ScalableReward> {
    static constexpr std::string_view name = "ScalableReward";
    static constexpr FieldList fields{
        Member<&Model::ScalableReward::Reference>,
        Member<&Model::ScalableReward::NonScaledReward>,
        Member<&Model::ScalableReward::SoftCurrencyRewardAsMultipleOfHUSCost>,
    };
};

struct ScalableRewardStore : ReferenceStore<Model::ScalableReward> {};
