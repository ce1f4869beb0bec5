/*
 * Turns the store's word that a purchase failed or was deferred into steps for the listeners and
 * the verbose log. A failed one is then cancelled at the service, and its entry among the active
 * purchases goes once the service agrees. A deferred one is only reported, and its entry stays.
 */
#include "services/purchases/library/IapCancellation.h"

#include "core/texts/Format.h"
#include "engine/services/Log.h"
#include "services/iap/proto/error_response.pb.h"
#include "services/purchases/library/IapCallbackManager.h"

namespace Com::Tarv::Iap {

using namespace IapCallbackManager;

void IapCancellation::OnPurchaseFailed(StoreProductWrapper const& product, BillingFailure const& failure) {
    Purchase const purchase = activePurchases.PurchaseOf(product, PurchaseState::StateUnspecified);
    OnVerboseLogCall(
        purchase.PurchaseId, "native_fail",
        Format("Product ID: {0}, Reason: {1}, Message: {2}", {purchase.ProductId, failure.Reason, failure.Message}));
    // The reason UserCancelled alone counts as a cancellation; any other one is a native failure.
    CallCallbacksWithType(failure.Reason == BillingFailure::UserCancelled ? IAPCallbackType::OnPurchaseCancelled
                                                                          : IAPCallbackType::OnPurchaseNativeFailure,
                          &purchase);
    NotifyCancelled(purchase.PurchaseId);
}

void IapCancellation::OnPurchaseDeferred(StoreProductWrapper const& product) {
    Purchase const purchase = activePurchases.PurchaseOf(product, PurchaseState::Pending);
    OnVerboseLogCall(purchase.PurchaseId, "defer");
    CallCallbacksWithType(IAPCallbackType::OnPurchaseDeferred, &purchase);
}

void IapCancellation::NotifyCancelled(std::string const& purchaseId) {
    // On an error the entry stays. That handler holds only a copy of the id, so it needs no
    // WhileAlive.
    apiClient.MarkPurchaseCancelled(
        purchaseId, WhileAlive(*this, [this, purchaseId] { activePurchases.RemovePurchase(purchaseId); }),
        [purchaseId](Models::ErrorResponse const& error) {
            ::Log::Warning(
                Format("The purchase {0} was not cancelled: {1} {2}", {purchaseId, error.status(), error.message()}));
        });
}

}
