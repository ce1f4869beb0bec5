// What a pull of the capsule machine costs. The price grows with every pull; a higher bet costs more and pays more.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "events/records/Segment.h"
#include "rewards/records/ItemAmountWithData.h"

namespace Model {

struct VedodovurMachinePiecewiseCost {
    int MinPullNumber = 0; // pulls already made
    int MaxPullNumber = 0; // included
    int Cost = 0;
};

struct VedodovurBetTier {
    std::string Reference;
    float HardCurrencyCostMultiplier = 0;
    float BonusMultiplierToDisplayOnBadge = 0; // shown only
    float TopPrizeQuantityRewardMod = 0;       // for a gift box: steps by which it is upgraded
    float SoftCurrencyRewardMod = 0;
    float HardCurrencyRewardMod = 0;
    float LifelineQuantityRewardMod = 0;
    float ExpertQuantityRewardMod = 0;
    int GiftBoxRewardUpgradeSteps = 0; // negative: none

    // What a bet of this tier makes of a capsule's reward, or of the top prize.
    ItemAmountWithData ScaleReward(ItemAmountWithData const& reward, bool isTopPrize) const;
};

struct VedodovurCost {
    static constexpr int COST_ROUNDING_INTERVAL = 1;

    std::string Reference;
    std::string CostItemReference;
    int BaseCost = 0;                                         // of the first pull
    float CostScalingMod = 0;                                 // growth for each pull already made
    std::vector<VedodovurMachinePiecewiseCost> PiecewiseCost; // if there are any, they replace the growing price
    std::vector<std::string> BetTiersReference;               // from the lowest bet up
    Model::Segment Segment;

    // Of the next pull, after so many.
    ItemAmount GetCost(int numDrawsSoFar) const { return {CostItemReference, GetPiecewiseCostAmount(numDrawsSoFar)}; }
    int GetPiecewiseCostAmount(int numDrawsSoFar) const;
    int GetScaledCostAmount(int numDrawsSoFar) const;

    std::vector<std::shared_ptr<VedodovurBetTier const>> BetTiers() const;
};

}

template <> struct Describe<Model::VedodovurMachinePiecewiseCost> {
    using Row = Model::VedodovurMachinePiecewiseCost;
    static constexpr std::string_view name = "VedodovurMachinePiecewiseCost";
    static constexpr FieldList fields{
        Field{"min_pull_number", &Row::MinPullNumber},
        Field{"max_pull_number", &Row::MaxPullNumber},
        Field{"cost", &Row::Cost},
    };
};

template <> struct Describe<Model::VedodovurCost> {
    static constexpr std::string_view name = "VedodovurCost";
    static constexpr FieldList fields{
        Field{"reference", &Model::VedodovurCost::Reference},
        Field{"cost_item_reference", &Model::VedodovurCost::CostItemReference, To<Model::Item>},
        Field{"base_cost", &Model::VedodovurCost::BaseCost},
        Field{"cost_scaling_mod", &Model::VedodovurCost::CostScalingMod},
        Field{"piecewise_cost", &Model::VedodovurCost::PiecewiseCost},
        Field{"bet_tiers", &Model::VedodovurCost::BetTiersReference, To<Model::VedodovurBetTier>},
        Field{"segment", &Model::VedodovurCost::Segment},
    };
};

template <> struct Describe<Model::VedodovurBetTier> {
    static constexpr std::string_view name = "VedodovurBetTier";
    static constexpr FieldList fields{
        Field{"reference", &Model::VedodovurBetTier::Reference},
        Field{"hard_currency_cost_multiplier", &Model::VedodovurBetTier::HardCurrencyCostMultiplier},
        Field{"bonus_multiplier_to_display_on_badge", &Model::VedodovurBetTier::BonusMultiplierToDisplayOnBadge},
        Field{"top_prize_quantity_reward_mod", &Model::VedodovurBetTier::TopPrizeQuantityRewardMod},
        Field{"soft_currency_reward_mod", &Model::VedodovurBetTier::SoftCurrencyRewardMod},
        Field{"hard_currency_reward_mod", &Model::VedodovurBetTier::HardCurrencyRewardMod},
        Field{"lifeline_quantity_reward_mod", &Model::VedodovurBetTier::LifelineQuantityRewardMod},
        Field{"expert_quantity_reward_mod", &Model::VedodovurBetTier::ExpertQuantityRewardMod},
        Field{"gift_box_reward_upgrade_steps", &Model::VedodovurBetTier::GiftBoxRewardUpgradeSteps},
    };
};

struct VedodovurCostStore : ReferenceStore<Model::VedodovurCost> {};
struct VedodovurBetTierStore : ReferenceStore<Model::VedodovurBetTier> {};
