// A reward as reference data states it. What the player gets of it may be scaled by a multiplier, or be something else
// when there is no use in more of the item.
#pragma once
#include "rewards/records/ItemAmount.h"

#include <functional>
#include <vector>

namespace Model {

struct ItemAmountWithData {
    std::string ItemReference;
    int BaseAmount = 0;
    std::string AmountMultiplierReference;
    std::string AlternateRewardReference;
    std::string VipProductReferenceIfApplicable;
    std::string GiftBoxForcedDrawReference; // set by the draw that forced this reward; never stored

    ItemAmountWithData() = default;
    ItemAmountWithData(std::string item, int amount)
        : ItemReference(std::move(item))
        , BaseAmount(amount) {}
    explicit ItemAmountWithData(Model::ItemAmount const& amount)
        : ItemAmountWithData(amount.ItemReference, amount.Amount) {}

    // Two rewards that come to the same for the player are equal.
    bool operator==(ItemAmountWithData const& other) const;

    // With the multiplier, and then at least 1.
    int Amount() const;
    Model::ItemAmount ItemAmount() const { return {ItemReference, Amount()}; }
    bool IsCurrency() const;

    // The same item and VIP product, and nothing that would scale or replace them again.
    ItemAmountWithData WithNewAmount(int amount) const;
    ItemAmountWithData WithScaledAmount(std::function<float(std::string const& item)> const& scaleOf) const;
    // Soft currency for real money grows with the player, in steps of 500.
    ItemAmountWithData ScaleRewardsForPurchase(float softCurrencyScale) const;

    // Whether it may be offered now: points need a running event, random cards something to turn into.
    bool IsValid() const;

    // What the player gets of it now. An amount left to chance is the same at every look, and in the grant.
    ItemAmountWithData ReplaceWithAltIfCannotEarnMore() const;
    static std::vector<ItemAmountWithData>
    CombineDuplicatesAndReplaceByAltIfNeeded(std::vector<ItemAmountWithData> const& rewards);
};

}

template <> struct Describe<Model::ItemAmountWithData> {
    using Reward = Model::ItemAmountWithData;
    static constexpr std::string_view name = "ItemAmountWithData";
    static constexpr FieldList fields{
        Field{"item", &Reward::ItemReference, To<Model::Item>},
        Member<&Reward::BaseAmount>,
        Field{"amount_multiplier", &Reward::AmountMultiplierReference, To<Model::ItemAmountMultiplier>},
        Field{"alternate_reward", &Reward::AlternateRewardReference, To<Model::AlternateReward>},
        Member<&Reward::VipProductReferenceIfApplicable, To<Model::VIPProduct>>,
    };
};
