/*
 * Turns the ratio between two purchases' value for money into rounded percentages.
 */
#include "shop/store/SavingsDiscount.h"

#include "core/numbers/Numbers.h"

SavingsDiscount::SavingsDiscount(float valueRatio) {
    // What is free or gives nothing can't be compared.
    if (!std::isfinite(valueRatio) || valueRatio <= 0) return;
    // 1.25 gives a bonus of 25 and a saving of 20; a ratio below 1 makes both negative.
    ValueRatio = valueRatio;
    BonusPercent = RoundToInt((valueRatio - 1) * 100);
    SavedPercent = RoundToInt((1 - 1 / valueRatio) * 100);
}

// A zero price ends as infinity, NaN or zero, which the other constructor drops.
SavingsDiscount::SavingsDiscount(float expensiveRewardAmount, float expensivePurchaseCost, float discountedRewardAmount,
                                 float discountedPurchaseCost)
    : SavingsDiscount((discountedRewardAmount / discountedPurchaseCost) /
                      (expensiveRewardAmount / expensivePurchaseCost)) {}
