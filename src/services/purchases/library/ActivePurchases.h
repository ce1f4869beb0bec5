// The purchases under way. The store speaks of products only; here its payments find their purchase and its payload
// again. Of several for one product the newest counts.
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
    // An older one counts again when this one is removed: its payment may be a deferred one that is still to come.
    void AddPurchase(std::string const& productId, ActivePurchase purchase) {
        if (!productId.empty()) byProduct[productId].push_back(std::move(purchase));
    }
    void RemovePurchase(std::string const& purchaseId) {
        for (auto& [product, purchases] : byProduct)
            std::erase_if(purchases, [&](ActivePurchase const& purchase) { return purchase.PurchaseId == purchaseId; });
        std::erase_if(byProduct, [](auto const& entry) { return entry.second.empty(); });
    }

    bool IsActivePurchase(std::string const& productId) const { return byProduct.contains(productId); }
    std::string GetPurchaseId(std::string const& productId) const {
        return IsActivePurchase(productId) ? byProduct.at(productId).back().PurchaseId : "UNKNOWN_PURCHASE";
    }
    std::string GetCustomPayload(std::string const& productId) const {
        return IsActivePurchase(productId) ? byProduct.at(productId).back().CustomPayload : "";
    }
    Purchase PurchaseOf(StoreProductWrapper const& product, PurchaseState state) const {
        auto const& id = product.StoreSpecificId;
        return StoreProductToPurchase(product, GetPurchaseId(id), GetCustomPayload(id), state);
    }

private:
    std::map<std::string, std::vector<ActivePurchase>> byProduct; // oldest first
};

}
