// The door of the purchase library. A load fetches the player's purchases first and starts the store afterwards, so
// that a payment left over from an earlier run finds its purchase.
#pragma once
#include "core/BasicSingleton.h"
#include "services/purchases/library/PurchaseProcessing.h"

namespace Com::Tarv::Iap {

class IapManager final : public BasicSingleton<IapManager>, private IStoreListener {
public:
    // Joins a load that is under way. Every caller hears one of its two callbacks.
    void Load(std::vector<InitializationProduct> products, std::unique_ptr<IStoreBilling> store,
              std::unique_ptr<ApiClient::IApiConfig> iapApiConfig, bool fulfillPurchases, Callback onLoadSuccess,
              Callback onLoadFailure);
    // Forgets all that belongs to the player. A load under way fails.
    void Unload();

    bool StoreBillingInitialized() const { return iapInitialization && iapInitialization->Initialized(); }
    std::optional<StoreProductWrapper> GetStoreProductWrapper(std::string const& productId) const;
    // None before the first load.
    IStoreBilling* StoreController() const;

    void Purchase(std::string const& productId, std::string const& customPayload);
    void RetryPendingDeliveries();
    void ClaimSafeGrants();

private:
    friend class BasicSingleton<IapManager>;
    IapManager() = default;

    struct Waiter {
        Callback OnLoadSuccess;
        Callback OnLoadFailure;
    };

    void OnInitialized() override;
    void OnInitializeFailed(BillingFailure const& failure) override;
    void ProcessPurchase(StoreProductWrapper const& product) override;
    void OnPurchaseFailed(StoreProductWrapper const& product, BillingFailure const& failure) override;
    void OnPurchaseDeferred(StoreProductWrapper const& product) override;
    void FailLoad(std::string const& error);
    void AnswerWaiters(Callback Waiter::*answer);

    std::unique_ptr<IapInitialization> iapInitialization;
    std::unique_ptr<PurchaseProcessing> purchaseProcessing;
    std::vector<Waiter> waiters;
    bool fulfillPurchases = false;
};

}
