// What becomes of a purchase that was not paid: a failed one is cancelled at the service, a deferred one stays.
#pragma once
#include "services/purchases/library/ActivePurchases.h"
#include "services/purchases/library/PurchasesApiClient.h"

namespace Com::Tarv::Iap {

class IapCancellation : public Referable {
public:
    IapCancellation(PurchasesApiClient& client, ActivePurchases& active)
        : apiClient(client)
        , activePurchases(active) {}

    void OnPurchaseFailed(StoreProductWrapper const& product, BillingFailure const& failure);
    void OnPurchaseDeferred(StoreProductWrapper const& product);
    void NotifyCancelled(std::string const& purchaseId);

private:
    PurchasesApiClient& apiClient;
    ActivePurchases& activePurchases;
};

}
