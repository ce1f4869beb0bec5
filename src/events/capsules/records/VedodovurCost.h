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
        Member<&Row::MinPullNumber>,
        Member<&Row::MaxPullNumber>,
        Member<&Row::Cost>,
    };
};

template <> struct Describe<Model::VedodovurCost> {
    static constexpr std::string_view name = "VedodovurCost";
    static constexpr FieldList fields{
        Member<&Model::VedodovurCost::Reference>,
        Member<&Model::VedodovurCost::CostItemReference, To<Model::Item>>,
        Member<&Model::VedodovurCost::BaseCost>,
        Member<&Model::VedodovurCost::CostScalingMod>,
        Member<&Model::VedodovurCost::PiecewiseCost>,
        Field{"bet_tiers", &Model::VedodovurCost::BetTiersReference, To<Model::VedodovurBetTier>},
        Member<&Model::VedodovurCost::Segment>,
    };
};

template <> struct Describe<Model::VedodovurBetTier> {
    static constexpr std::string_view name = "VedodovurBetTier";
    static constexpr FieldList fields{
        Member<&Model::VedodovurBetTier::Reference>,
        Member<&Model::VedodovurBetTier::HardCurrencyCostMultiplier>,
        Member<&Model::VedodovurBetTier::BonusMultiplierToDisplayOnBadge>,
        Member<&Model::VedodovurBetTier::TopPrizeQuantityRewardMod>,
        Member<&Model::VedodovurBetTier::SoftCurrencyRewardMod>,
        Member<&Model::VedodovurBetTier::HardCurrencyRewardMod>,
        Member<&Model::VedodovurBetTier::LifelineQuantityRewardMod>,
        Member<&Model::VedodovurBetTier::ExpertQuantityRewardMod>,
        Member<&Model::VedodovurBetTier::GiftBoxRewardUpgradeSteps>,
    };
};

struct VedodovurCostStore : ReferenceStore<Model::VedodovurCost> {};
struct VedodovurBetTierStore : ReferenceStore<Model::VedodovurBetTier> {};
