// How much better a purchase is than another, for the stickers of the shop. All zeros: there is nothing to boast of.
#pragma once

struct SavingsDiscount {
    float ValueRatio = 0; // 1.25: a quarter more for the same price
    int BonusPercent = 0;
    int SavedPercent = 0;

    SavingsDiscount() = default;
    explicit SavingsDiscount(float valueRatio);
    SavingsDiscount(float expensiveRewardAmount, float expensivePurchaseCost, float discountedRewardAmount,
                    float discountedPurchaseCost);
    // 0.2 for a fifth off.
    static SavingsDiscount FromSavedPercent(float savedPercent) { return SavingsDiscount(1 / (1 - savedPercent)); }

    bool operator==(SavingsDiscount const&) const = default;
};
