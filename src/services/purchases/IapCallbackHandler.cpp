/*
 * Passes purchase events on by two routes. Callbacks with an identifier go into the purchase
 * library's registry, which calls them; flow listeners are kept in this object and run when a
 * Trigger method is called. Removing by identifier touches the registry alone, so flow listeners
 * stay until ClearQzoIapCallbacks.
 */
#include "services/purchases/IapCallbackHandler.h"

namespace Services::Iap {

namespace Library = Com::Tarv::Iap::IapCallbackManager;

void IapCallbackHandler::RegisterToRawCallbacksWithId(std::string const& identifier,
                                                      Registrations const& registrations) {
    for (auto const& [type, callback] : registrations) Library::RegisterCallback(type, identifier, callback);
}

void IapCallbackHandler::RegisterToValidPurchaseCallbacksWithId(std::string const& identifier,
                                                                Registrations const& registrations) {
    // The wrapper holds copies of the entry and the validation, not this handler, so it still
    // works once the handler is gone. The pointer reaches the check as the library passes it, null
    // too.
    for (auto const& entry : registrations)
        Library::RegisterCallback(entry.CallbackType, identifier,
                                  [entry, isValid = iapPurchaseValidation](Purchase const* purchase) {
                                      if (isValid(purchase)) entry.CallbackFunc(purchase);
                                  });
}

void IapCallbackHandler::UnregisterAllCallbacksWithId(std::string const& identifier) {
    Library::UnregisterCallbacksForIdentifier(identifier);
}

void IapCallbackHandler::RegisterToIapLifecycleLogs(Library::VerboseLog::Listener action) {
    // Log listeners carry no identifier, so UnregisterAllCallbacksWithId does not reach them.
    Library::OnVerboseLog().AddForGood(std::move(action));
}

void IapCallbackHandler::RegisterToIapFlowCallbacks(SuccessListener purchaseSuccess, FailureListener purchaseFailure) {
    flowListeners.emplace_back(std::move(purchaseSuccess), std::move(purchaseFailure));
}

void IapCallbackHandler::TriggerPurchaseSuccessCallbacks(Purchase const& iapPurchase, bool wasInProgress) const {
    // Runs over a copy, since a listener may add others or clear the list. Listeners cleared
    // meanwhile are still called this time; added ones wait for the next.
    for (auto const& listener : std::vector(flowListeners)) listener.first(iapPurchase, wasInProgress);
}

void IapCallbackHandler::TriggerPurchaseFailureCallbacks(FailureType failureType, bool wasInProgress) const {
    for (auto const& listener : std::vector(flowListeners)) listener.second(failureType, wasInProgress);
}

}
