// The store of one load of the library, and how far its start has come.
#pragma once
#include "services/purchases/billing/Billing.h"

#include <memory>

namespace Com::Tarv::Iap {

class IapInitialization {
public:
    enum class InitializationStatus { NotStarted, InProgress, Success, Failed };

    IapInitialization(std::vector<InitializationProduct> products, std::unique_ptr<IStoreBilling> store)
        : availableProducts(std::move(products))
        , billing(std::move(store)) {}

    void BootStoreBilling(IStoreListener& listener) { billing->Initialize(listener, availableProducts); }
    void SetInitStatus(InitializationStatus status) { initStatus = status; }
    bool InProgress() const { return initStatus == InitializationStatus::InProgress; }
    bool Initialized() const { return initStatus == InitializationStatus::Success; }
    bool CanMakePurchases() const { return Initialized(); }

    IStoreBilling& StoreController() const { return *billing; }
    // None before the store has started, and for what it does not sell.
    std::optional<StoreProductWrapper> GetProductWrapper(std::string const& productId) const {
        return Initialized() ? billing->Product(productId) : std::nullopt;
    }

private:
    std::vector<InitializationProduct> availableProducts;
    std::unique_ptr<IStoreBilling> billing;
    InitializationStatus initStatus = InitializationStatus::NotStarted;
};

}
