// The purchases under way, one for each product. The store speaks of products only; here its payments find their
// purchase and its payload again.
#pragma once
#include "services/purchases/library/Purchase.h"

#include <map>

namespace Com::Tarv::Iap {

struct ActivePurchase {
    std::string PurchaseId;
    std::string CustomPayload;
};

class ActivePurchases {
public:
    // Takes the place of the product's last one.
    void AddPurchase(std::string const& productId, ActivePurchase purchase) {
        if (!productId.empty()) byProduct[productId] = std::move(purchase);
    }
    void RemovePurchase(std::string const& purchaseId) {
        std::erase_if(byProduct, [&](auto const& entry) { return entry.second.PurchaseId == purchaseId; });
    }

    bool IsActivePurchase(std::string const& productId) const { return byProduct.contains(productId); }
    std::string GetPurchaseId(std::string const& productId) const {
        return IsActivePurchase(productId) ? byProduct.at(productId).PurchaseId : "UNKNOWN_PURCHASE";
    }
    std::string GetCustomPayload(std::string const& productId) const {
        return IsActivePurchase(productId) ? byProduct.at(productId).CustomPayload : "";
    }
    Purchase PurchaseOf(StoreProductWrapper const& product, PurchaseState state) const {
        auto const& id = product.StoreSpecificId;
        return StoreProductToPurchase(product, GetPurchaseId(id), GetCustomPayload(id), state);
    }

private:
    std::map<std::string, ActivePurchase> byProduct;
};

}
