// Everything the game sells: what the player pays, and what comes out.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "rewards/records/ItemAmountWithData.h"
#include "shop/records/ShopPlacements.h"

namespace Model {

struct VIPBenefit;

struct Purchase {
    static constexpr int MIN_STORE_REF_LENGTH = 3;
    static constexpr int SOFT_CURRENCY_MULTIPLE = 500;

    std::string Reference;
    std::string ProductNameReference;
    std::string InputItem;
    int InputQuantityRaw = 0;               // cents, if it is real money
    float InputQuantityAsMultipleOfHUS = 0; // divides the growth of a price in soft currency
    std::vector<ItemAmountWithData> Output; // the main thing first
    bool IsLTO = false;                     // belongs to an offer that ends soon
    std::string UnfixedStoreReference;      // its number in the store of the platform
    std::string BadgeType;                  // a name such as "Popular"
    float FirstPurchaseMultiplier = 0;      // of everything, the first time; 0 or less: no such bonus

    std::string ProductName() const;
    std::string StoreReference() const; // "007"
    bool InAppPurchase() const;         // paid with real money
    bool DisablesAds() const;
    StoreBadgeType BadgeTypeEnum() const;
    bool EligibleForFirstPurchaseBonus() const;
    std::string LoggingReference() const;

    // What the signed-in player pays, and gets. Soft currency grows with the player's progress, on both sides.
    int GetInputQuantity() const;
    std::vector<ItemAmountWithData> GetFinalOutput() const;
    std::vector<ItemAmountWithData> GetFinalOutputWithoutFirstTimeBonus() const;
    std::vector<ItemAmountWithData> GetFinalOutputWithoutVIPBonus() const;
    // How much of the main thing comes without it: 1 for who is no member.
    float ShareWithoutVIPBonus() const;
    // Only what members get on top, by the player's own benefit unless one is given.
    std::vector<ItemAmountWithData> GetVIPBonusComponentOfOutput(VIPBenefit const* specificBenefit = nullptr) const;
    float GetSoftCurrencyScaleWithBonuses(float vipBonusScale) const;

    // Both parts from one look at the player, so that they fit each other whatever a grant changes afterwards.
    struct SettledOutput {
        std::vector<ItemAmountWithData> WithoutVIPBonus;
        std::vector<ItemAmountWithData> VIPBonus;
    };
    SettledOutput SettleOutput(VIPBenefit const* specificBenefit = nullptr) const;
};

struct PurchaseCollection {
    std::vector<std::string> PurchasesReference;

    // Without those that the catalogue lacks.
    std::vector<std::shared_ptr<Purchase const>> Purchases() const;
    bool Contains(Purchase const& purchase) const;
};

}

template <> struct Describe<Model::Purchase> {
    static constexpr std::string_view name = "Purchase";
    static constexpr FieldList fields{
        Member<&Model::Purchase::Reference>,
        Field{"product_name", &Model::Purchase::ProductNameReference, To<Model::Translation>},
        Member<&Model::Purchase::InputItem, To<Model::Item>>,
        Member<&Model::Purchase::InputQuantityRaw>,
        Member<&Model::Purchase::InputQuantityAsMultipleOfHUS>,
        Member<&Model::Purchase::Output>,
        Member<&Model::Purchase::IsLTO>,
        Member<&Model::Purchase::UnfixedStoreReference>,
        Member<&Model::Purchase::BadgeType>,
        Member<&Model::Purchase::FirstPurchaseMultiplier>,
    };
};

template <> struct Describe<Model::PurchaseCollection> {
    static constexpr std::string_view name = "PurchaseCollection";
    static constexpr FieldList fields{
        Field{"purchases", &Model::PurchaseCollection::PurchasesReference, To<Model::Purchase>},
    };
};

struct PurchaseStore : ReferenceStore<Model::Purchase> {};
