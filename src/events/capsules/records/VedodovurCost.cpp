/*
 * Works out what a pull costs and what a bet makes of a reward. A cost comes from a fixed range of
 * pulls if one fits, and otherwise grows evenly with the number of draws. ScaleReward chooses the
 * multiplier by item type and by whether the reward is the top prize, then leaves the arithmetic
 * and the rounding to the small helpers.
 */
#include "events/capsules/records/VedodovurCost.h"

#include "core/collections/ListExtensions.h"
#include "core/numbers/MathTools.h"
#include "rewards/RewardScaler.h"
#include "rewards/records/Item.h"

namespace Model {

namespace {

ItemAmountWithData Times(ItemAmountWithData const& reward, float quantityMultiplier) {
    return reward.WithNewAmount(RoundToInt(static_cast<float>(reward.Amount()) * quantityMultiplier));
}

ItemAmountWithData Readable(ItemAmountWithData const& reward) {
    // Rounding may leave the range of int, so the result is clamped before it becomes an amount.
    return reward.WithNewAmount(Clamped<int>(MathTools::RoundToCashDisplayFriendlyValue(reward.BaseAmount)));
}

// In whole hundreds.
ItemAmountWithData ScaleSoftCurrencyReward(ItemAmountWithData const& reward, float quantityMultiplier) {
    float const amount = static_cast<float>(reward.Amount()) * quantityMultiplier;
    return Readable(reward.WithNewAmount(NumericExtensions::RoundTo(amount, 100)));
}

ItemAmountWithData ScaleGiftBoxReward(ItemAmountWithData const& reward, int giftboxUpgradeSteps) {
    // A negative step count leaves the box as it is. Cast to unsigned, it would turn into an
    // enormous number of steps.
    if (giftboxUpgradeSteps < 0) return reward;
    return RewardScaler::ScaleGiftboxBySteps(reward, static_cast<unsigned>(giftboxUpgradeSteps));
}

}

int VedodovurCost::GetPiecewiseCostAmount(int numDrawsSoFar) const {
    // Both ends of a range count, and the first range that fits wins if two overlap. Numbers are
    // draws already made, so the first pull is number 0.
    for (auto const& range : PiecewiseCost)
        if (range.MinPullNumber <= numDrawsSoFar && numDrawsSoFar <= range.MaxPullNumber) return range.Cost;
    return GetScaledCostAmount(numDrawsSoFar);
}

int VedodovurCost::GetScaledCostAmount(int numDrawsSoFar) const {
    // Multiplied in 64 bits, as many draws at a high base cost could overflow an int.
    auto const growth = static_cast<float>(std::int64_t{numDrawsSoFar} * BaseCost);
    // With a base cost of 100, a modifier of 0.5 and 3 draws so far, growth is 300 and the cost
    // 150 + 100 = 250, before it is rounded up to the interval. The first pull costs the base
    // cost, rounded up likewise.
    return NumericExtensions::Ceiling(growth * CostScalingMod + static_cast<float>(BaseCost), COST_ROUNDING_INTERVAL);
}

std::vector<std::shared_ptr<VedodovurBetTier const>> VedodovurCost::BetTiers() const {
    return ListExtensions::Map(BetTiersReference, VedodovurBetTierStore::Get);
}

ItemAmountWithData VedodovurBetTier::ScaleReward(ItemAmountWithData const& reward, bool isTopPrize) const {
    using enum Item::Types;
    auto const item = ItemStore::Get(reward.ItemReference);
    // The top prize uses one modifier for all item types, where capsules have one for each type.
    auto const modifier = [&](float ofCapsules) { return isTopPrize ? TopPrizeQuantityRewardMod : ofCapsules; };
    // An item without a row counts as None and comes back unscaled.
    switch (item ? item->Type : None) {
    case Currency:
        if (reward.ItemReference == ItemStore::SOFT_CURRENCY)
            return ScaleSoftCurrencyReward(reward, modifier(SoftCurrencyRewardMod));
        if (reward.ItemReference == ItemStore::HARD_CURRENCY)
            return Readable(Times(reward, modifier(HardCurrencyRewardMod)));
        return reward;
    case PowerUp: return Times(reward, modifier(LifelineQuantityRewardMod));
    case Expert: return Times(reward, modifier(ExpertQuantityRewardMod));
    // Gift boxes are upgraded in steps and not multiplied. For a top prize the modifier is read as
    // a number of steps, so 2.0 means two upgrades.
    case GiftBox:
        return ScaleGiftBoxReward(reward,
                                  isTopPrize ? RoundToInt(TopPrizeQuantityRewardMod) : GiftBoxRewardUpgradeSteps);
    default: return reward;
    }
}

}
