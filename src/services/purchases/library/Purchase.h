// A purchase for real money, as the library tells of it at each step.
#pragma once
#include "services/purchases/billing/Billing.h"

#include <cstdint>

namespace Com::Tarv::Iap {

// Both have the numbers of the service's schemas.
enum class PurchaseState { StateUnspecified, Pending, Cancelled, Invalid, Valid };
enum class Store { Unspecified, AppleAppStore, GooglePlayStore, XsollaStore };

struct Purchase {
    std::string PurchaseId;
    std::string CustomPayload;
    std::string ProductId;
    PurchaseState State = PurchaseState::StateUnspecified;
    std::string ProviderTransactionId;
    double Price = 0;
    std::string Currency;
    double UsdPrice = 0; // these two where the service knows them
    double UsdRevenue = 0;
    ProductType Type = ProductType::Consumable;
    bool Active = true;
    Iap::Store Store = Iap::Store::GooglePlayStore;
    std::int64_t PurchasedAt = 0; // in ticks
};

inline Purchase StoreProductToPurchase(StoreProductWrapper const& product, std::string purchaseId,
                                       std::string customPayload, PurchaseState state) {
    return {.PurchaseId = std::move(purchaseId),
            .CustomPayload = std::move(customPayload),
            .ProductId = product.StoreSpecificId,
            .State = state,
            .ProviderTransactionId = product.TransactionId,
            .Price = product.LocalizedPrice,
            .Currency = product.IsoCurrencyCode,
            .Type = product.Type};
}

}
