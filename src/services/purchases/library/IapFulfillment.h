// Finishes a purchase that was paid: the game grants it, and only then is it confirmed to the store and claimed at the
// service. Until both have heard, each of them delivers it again.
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

class IapFulfillment : public Referable {
public:
    IapFulfillment(PurchasesApiClient& client, IapInitialization& initialization, ActivePurchases& active);

    void FulfillPurchase(Purchase const& purchase);
    // Those that the game could not grant get another turn.
    void RetryPendingDeliveries();

    void MarkPurchaseClaimed(std::string const& purchaseId);
    bool AwaitsClaim(std::string const& purchaseId) const { return claimQueue.QueueContainsPurchaseId(purchaseId); }

private:
    bool Deliver(Purchase const& purchase);
    void Confirm(Purchase const& purchase);

    PurchasesApiClient& apiClient;
    IapInitialization& iapInitialization;
    ActivePurchases& activePurchases;
    PurchasesToMarkClaimed claimQueue;
    std::vector<Purchase> pendingDeliveries;
};

}
