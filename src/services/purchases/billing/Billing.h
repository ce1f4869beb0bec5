// What the purchase library expects of the store that takes the player's money.
#pragma once
#include "engine/objects/Ref.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace Com::Tarv::Iap {

enum class ProductType { TypeUnspecified, Consumable, Nonconsumable, Subscription };

struct InitializationProduct {
    std::string ProductId;
    ProductType Type = ProductType::Consumable;
};

// A product as the store knows it.
struct StoreProductWrapper {
    std::string StoreSpecificId;
    ProductType Type = ProductType::TypeUnspecified;
    std::string Title;
    std::string LocalizedPriceString;
    double LocalizedPrice = 0;
    std::string IsoCurrencyCode;
    // Of its open payment; empty without one.
    std::string TransactionId{};
    std::string Receipt{};
};

struct BillingFailure {
    static constexpr char const* UserCancelled = "UserCancelled";

    std::string Reason;
    std::string Message{};
};

// All of these come on the main thread, and never inside the call that asked.
class IStoreListener : public Referable {
public:
    virtual void OnInitialized() = 0;
    virtual void OnInitializeFailed(BillingFailure const& failure) = 0;
    // The payment stays open, and is delivered again after every start, until it is confirmed.
    virtual void ProcessPurchase(StoreProductWrapper const& product) = 0;
    virtual void OnPurchaseFailed(StoreProductWrapper const& product, BillingFailure const& failure) = 0;
    // Somebody must approve first. It may be bought later.
    virtual void OnPurchaseDeferred(StoreProductWrapper const& product) = 0;

protected:
    ~IStoreListener() = default;
};

class IStoreBilling {
public:
    virtual ~IStoreBilling() = default;

    virtual void Initialize(IStoreListener& listener, std::vector<InitializationProduct> const& products) = 0;
    // Hands the listener what was paid before this start and never confirmed.
    virtual void DeliverOpenPayments() = 0;
    virtual std::optional<StoreProductWrapper> Product(std::string const& productId) const = 0;

    virtual void InitiatePurchase(std::string const& productId) = 0;
    // A product has one open payment at most; without one nothing happens.
    virtual void ConfirmPendingPurchase(std::string const& productId) = 0;
};

}
