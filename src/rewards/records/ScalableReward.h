// A reward that keeps its worth: soft currency as a multiple of what a match on the player's highest stage costs.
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
        Field{"reference", &Model::ScalableReward::Reference},
        Field{"non_scaled_reward", &Model::ScalableReward::NonScaledReward},
        Field{"soft_currency_reward_as_multiple_of_h_u_s_cost",
              &Model::ScalableReward::SoftCurrencyRewardAsMultipleOfHUSCost},
    };
};

struct ScalableRewardStore : ReferenceStore<Model::ScalableReward> {};
