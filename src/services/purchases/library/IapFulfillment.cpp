/*
 * Takes a paid purchase through its last three steps: the listeners grant it, the store gets its
 * confirmation, the service gets the claim. What can't go on waits in one of three places:
 * pendingDeliveries for a grant that failed, unsafeGrants until GrantIsSafe agrees, and the claim
 * queue, kept on disk, until the service has acknowledged.
 */
#include "services/purchases/library/IapFulfillment.h"

#include "services/iap/proto/error_response.pb.h"
#include "services/purchases/library/IapCallbackManager.h"

namespace Com::Tarv::Iap {

using namespace IapCallbackManager;

IapFulfillment::IapFulfillment(PurchasesApiClient& client, IapInitialization& initialization, ActivePurchases& active)
    : apiClient(client)
    , iapInitialization(initialization)
    , activePurchases(active) {
    claimQueue.LoadPurchasesFromDisk();
}

void IapFulfillment::FulfillPurchase(Purchase const& purchase) {
    OnVerboseLogCall(purchase.PurchaseId, "fulfill");
    // A consumable that nobody listens for is left open: neither granted, confirmed nor claimed.
    if (purchase.Type == ProductType::Consumable && !CallbackIsRegistered(IAPCallbackType::OnPurchaseSuccess)) return;
    if (!Deliver(purchase)) {
        // Only a purchase with a payload is kept for another try in this run.
        if (!purchase.CustomPayload.empty()) pendingDeliveries.push_back(purchase);
        return CallCallbacksWithType(IAPCallbackType::OnPurchaseFulfillmentPending, &purchase);
    }
    Guard("confirming a purchase", [&] { Confirm(purchase); });
    // It joins the list first, so that the pass below already looks at it.
    unsafeGrants.push_back(purchase);
    ClaimSafeGrants();
}

void IapFulfillment::ClaimSafeGrants() {
    // The list is emptied before the loop, so the loop can put back what is still unsafe without
    // disturbing its own iteration.
    for (Purchase const& purchase : std::exchange(unsafeGrants, {}))
        if (GrantIsSafe(purchase))
            MarkPurchaseClaimed(purchase.PurchaseId);
        else
            unsafeGrants.push_back(purchase);
}

bool IapFulfillment::AwaitsClaim(std::string const& purchaseId) const {
    return claimQueue.QueueContainsPurchaseId(purchaseId) ||
           std::ranges::count(unsafeGrants, purchaseId, &Purchase::PurchaseId) > 0;
}

bool IapFulfillment::Deliver(Purchase const& purchase) {
    try {
        CallCallbacksWithType(IAPCallbackType::OnPurchaseSuccess, &purchase);
        return true;
    } catch (PostProcessPurchaseFulfillmentException const&) {
        return false;
    } catch (...) {
        ReportCaught("delivering a purchase");
        return false;
    }
}

void IapFulfillment::Confirm(Purchase const& purchase) {
    // The store confirms by product, and the product's open payment may be a later one.
    auto const product = iapInitialization.GetProductWrapper(purchase.ProductId);
    // If the purchase was paid by transaction T1 and the product now shows T2, nothing is
    // confirmed, and T2 stays open for its own purchase.
    if (purchase.Store != Store::XsollaStore && product && product->TransactionId == purchase.ProviderTransactionId)
        iapInitialization.StoreController().ConfirmPendingPurchase(purchase.ProductId);
}

void IapFulfillment::RetryPendingDeliveries() {
    // A delivery that fails again goes into the new list, so each purchase gets one try for each
    // call.
    for (Purchase const& purchase : std::exchange(pendingDeliveries, {})) FulfillPurchase(purchase);
}

void IapFulfillment::MarkPurchaseClaimed(std::string const& purchaseId) {
    if (purchaseId.empty()) return;
    // The id is on its way to disk before the request leaves. If the run ends without an answer,
    // the next load finds it in the queue and claims again instead of granting twice.
    claimQueue.AddToQueue(purchaseId);
    auto const acknowledged = [this, purchaseId] {
        activePurchases.RemovePurchase(purchaseId);
        OnVerboseLogCall(purchaseId, "mark_claimed_success");
        claimQueue.RemoveFromQueue(purchaseId);
    };
    apiClient.MarkPurchaseClaimed(purchaseId, WhileAlive(*this, acknowledged),
                                  [purchaseId](Models::ErrorResponse const& error) {
                                      OnVerboseLogCall(purchaseId, "mark_claimed_fail", error.message());
                                  });
    OnVerboseLogCall(purchaseId, "mark_claimed_start");
}

}
