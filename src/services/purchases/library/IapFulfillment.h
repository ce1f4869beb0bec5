// Finishes a purchase that was paid: the game grants it, and only then is it confirmed to the store. It is claimed at
// the service once the game says that the goods are safe. Until both have heard, each of them delivers it again.
#pragma once
#include "core/Failures.h"
#include "services/purchases/library/ActivePurchases.h"
#include "services/purchases/library/IapInitialization.h"
#include "services/purchases/library/PurchasesApiClient.h"
#include "services/purchases/library/PurchasesToMarkClaimed.h"

namespace Com::Tarv::Iap {

// From a listener of OnPurchaseSuccess: it could not grant the purchase, which must stay open.
struct PostProcessPurchaseFulfillmentException : Failure {
    using Failure::Failure;
};

// Whether the goods would outlive this device. The game supplies it.
inline std::function<bool(Purchase const&)> GrantIsSafe = [](Purchase const&) { return true; };

class IapFulfillment : public Referable {
public:
    IapFulfillment(PurchasesApiClient& client, IapInitialization& initialization, ActivePurchases& active);

    void FulfillPurchase(Purchase const& purchase);
    // Those that the game could not grant get another turn.
    void RetryPendingDeliveries();
    // Whenever more of the grants may be safe.
    void ClaimSafeGrants();

    void MarkPurchaseClaimed(std::string const& purchaseId);
    bool AwaitsClaim(std::string const& purchaseId) const;

private:
    bool Deliver(Purchase const& purchase);
    void Confirm(Purchase const& purchase);

    PurchasesApiClient& apiClient;
    IapInitialization& iapInitialization;
    ActivePurchases& activePurchases;
    PurchasesToMarkClaimed claimQueue;
    std::vector<Purchase> pendingDeliveries;
    std::vector<Purchase> unsafeGrants;
};

}
