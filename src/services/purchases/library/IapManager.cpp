/*
 * Runs a load of the library and passes the game's calls and the store's events on to
 * PurchaseProcessing. Load fetches the player's purchases, then boots the store, which answers
 * through OnInitialized or OnInitializeFailed. Callers of Load wait in one list until the load
 * ends either way or Unload drops it.
 */
#include "services/purchases/library/IapManager.h"

#include "services/purchases/library/IapCallbackManager.h"

namespace Com::Tarv::Iap {

using namespace IapCallbackManager;
using InitializationStatus = IapInitialization::InitializationStatus;

void IapManager::Load(std::vector<InitializationProduct> products, std::unique_ptr<IStoreBilling> store,
                      std::unique_ptr<ApiClient::IApiConfig> iapApiConfig, bool fulfill, Callback onLoadSuccess,
                      Callback onLoadFailure) {
    // The latest caller decides for a load under way too, since the flag is read only in
    // OnInitialized.
    fulfillPurchases = fulfill;
    waiters.push_back({std::move(onLoadSuccess), std::move(onLoadFailure)});
    // A finished load answers at once, and the products and store passed in are dropped.
    if (StoreBillingInitialized()) return AnswerWaiters(&Waiter::OnLoadSuccess);
    if (iapInitialization && iapInitialization->InProgress()) return;

    // PurchaseProcessing holds a reference to the IapInitialization, so it must go before that is
    // replaced. Unload keeps the same order.
    purchaseProcessing.reset();
    iapInitialization = std::make_unique<IapInitialization>(std::move(products), std::move(store));
    purchaseProcessing = std::make_unique<PurchaseProcessing>(*iapInitialization, std::move(iapApiConfig));
    // Set before the fetch, so that a second Load joins this one instead of starting over.
    iapInitialization->SetInitStatus(InitializationStatus::InProgress);
    purchaseProcessing->FetchUserPurchases([this] { iapInitialization->BootStoreBilling(*this); },
                                           [this] { FailLoad("Unable to fetch user's purchases"); });
}

void IapManager::Unload() {
    purchaseProcessing.reset();
    iapInitialization.reset();
    AnswerWaiters(&Waiter::OnLoadFailure);
}

void IapManager::AnswerWaiters(Callback Waiter::*answer) {
    // The list is emptied first: a waiter that calls Load again adds itself to a new list and not
    // to the one being walked.
    for (Waiter const& waiter : std::exchange(waiters, {}))
        Guard("the end of loading purchases", [&] { SafeInvoke(waiter.*answer); });
}

void IapManager::OnInitialized() {
    // The status comes first, because GetProductWrapper finds no product until it is Success, and
    // confirming a leftover purchase needs the product.
    iapInitialization->SetInitStatus(InitializationStatus::Success);
    CallCallbacksWithType(IAPCallbackType::OnInitialized);
    // Leftovers come first: a new purchase of the same product would take their payment for its own.
    if (fulfillPurchases) purchaseProcessing->FulfillUnclaimedConsumables();
    iapInitialization->StoreController().DeliverOpenPayments();
    AnswerWaiters(&Waiter::OnLoadSuccess);
}

void IapManager::OnInitializeFailed(BillingFailure const& failure) {
    FailLoad(failure.Reason + " - " + failure.Message);
}

void IapManager::FailLoad(std::string const& error) {
    // Failed is neither Success nor InProgress, so the next Load starts afresh.
    iapInitialization->SetInitStatus(InitializationStatus::Failed);
    OnVerboseLogCall("", "initialize_failed", error);
    CallCallbacksWithType(IAPCallbackType::OnInitializeFailed);
    AnswerWaiters(&Waiter::OnLoadFailure);
}

std::optional<StoreProductWrapper> IapManager::GetStoreProductWrapper(std::string const& productId) const {
    return iapInitialization ? iapInitialization->GetProductWrapper(productId) : std::nullopt;
}

IStoreBilling* IapManager::StoreController() const {
    return iapInitialization ? &iapInitialization->StoreController() : nullptr;
}

void IapManager::Purchase(std::string const& productId, std::string const& customPayload) {
    // Before the first load there is nothing to ask. While the store is still starting,
    // BeginPurchase gives the same answer.
    if (!purchaseProcessing) return CallCallbacksWithType(IAPCallbackType::OnPurchasesDisabled);
    purchaseProcessing->BeginPurchase(productId, customPayload);
}

void IapManager::RetryPendingDeliveries() {
    // An initialized store implies that purchaseProcessing exists, as Load makes the two together
    // and Unload drops both.
    if (StoreBillingInitialized()) purchaseProcessing->Fulfillment().RetryPendingDeliveries();
}

void IapManager::ClaimSafeGrants() {
    if (StoreBillingInitialized()) purchaseProcessing->Fulfillment().ClaimSafeGrants();
}

void IapManager::ProcessPurchase(StoreProductWrapper const& product) { purchaseProcessing->ProcessPurchase(product); }

void IapManager::OnPurchaseFailed(StoreProductWrapper const& product, BillingFailure const& failure) {
    purchaseProcessing->Cancellation().OnPurchaseFailed(product, failure);
}

void IapManager::OnPurchaseDeferred(StoreProductWrapper const& product) {
    purchaseProcessing->Cancellation().OnPurchaseDeferred(product);
}

}
