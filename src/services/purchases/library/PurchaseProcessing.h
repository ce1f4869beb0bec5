// Carries a purchase from the game's request over the service's registration and the store's dialog to its delivery. At
// a load it picks up what earlier runs left unfinished.
#pragma once
#include "services/purchases/library/IapCancellation.h"
#include "services/purchases/library/IapFulfillment.h"

namespace Com::Tarv::Iap {

class PurchaseProcessing : public Referable {
public:
    PurchaseProcessing(IapInitialization& initialization, std::unique_ptr<ApiClient::IApiConfig> config);

    void FetchUserPurchases(Callback onFetchSuccess, Callback onFetchFailure);
    void FulfillUnclaimedConsumables();

    void BeginPurchase(std::string const& productId, std::string const& customPayload);
    void ProcessPurchase(StoreProductWrapper const& product);

    IapFulfillment& Fulfillment() { return iapFulfillment; }
    IapCancellation& Cancellation() { return iapCancellation; }

private:
    void Reconcile(Models::PurchasesResponse const& purchases);
    void Register(Purchase const& purchase);
    void OpenStoreDialog(Purchase purchase);

    IapInitialization& iapInitialization;
    PurchasesApiClient apiClient;
    ActivePurchases activePurchases;
    IapFulfillment iapFulfillment{apiClient, iapInitialization, activePurchases};
    IapCancellation iapCancellation{apiClient, activePurchases};
    std::vector<Purchase> unclaimedConsumables;
    std::optional<double> lastNativePurchaseBegin; // on real time, which no player can turn
};

}
