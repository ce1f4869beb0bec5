// The arithmetic of the shop: which purchase is the yardstick for a currency, how much better the others are, and what
// any reward is worth in gems. Prices and outputs are those of the signed-in player.
#pragma once
#include "shop/records/Purchase.h"
#include "shop/store/SavingsDiscount.h"

namespace Model {
struct ItemProducer;
struct StoreSegmentPurchase;
}

namespace StoreItemHelper {

using SegmentPurchases = std::vector<Model::StoreSegmentPurchase>;

// Those that give this item and nothing else, offers and deals left out. The next three choose among them, and may find
// none.
std::vector<PurchaseStore::Row> PurchasesForCurrency(std::string_view itemReference);
// The one that gives least, as the catalogue states it.
PurchaseStore::Row GetBasePurchase(std::string_view outputItemReference);
// The largest that is not above the amount, else the smallest: by its price, or by what it gives.
PurchaseStore::Row ClosestPurchase(std::string_view itemReference, float amount, bool compareInput);
PurchaseStore::Row SmallestPurchase(std::string_view itemReference, bool compareInput);
PurchaseStore::Row CheapestPurchase(SegmentPurchases const& entries);

// Against the base purchase of the same item, or against the cheapest of a list.
SavingsDiscount CalculateSavingsForPurchase(Model::Purchase const& purchase);
SavingsDiscount CalculateSavingsForSegmentPurchases(Model::Purchase const& purchase, SegmentPurchases const& entries);
// One of the two, as the settings say.
SavingsDiscount CalculateSavingsAsSet(Model::Purchase const& purchase, SegmentPurchases const& entries);
SavingsDiscount CalculateSavingsForItemProducers(Model::Purchase const& purchase, Model::ItemProducer const& producer,
                                                 SegmentPurchases const* entries);

// 0 for what has no price.
float GetEquivalentHardCurrencyValue(Model::ItemAmount const& reward);

}
