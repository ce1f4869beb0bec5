// Who hears the steps of purchases. The registrations outlive every load of the library.
#pragma once
#include "engine/frame/Event.h"
#include "services/purchases/library/Purchase.h"

namespace Com::Tarv::Iap::IapCallbackManager {

enum class IAPCallbackType {
    OnInitialized,
    OnInitializeFailed,
    OnBeforePurchaseRegistration,
    OnBeforeNativeFlow,
    OnPurchaseDeferred,
    OnPurchaseSuccess,
    OnPurchaseNativeFailure,
    OnPurchaseRegistrationFailure,
    OnPurchaseCancelled,
    OnPurchaseFulfillmentPending,
    OnPurchasesDisabled,
    OnPurchaseDuringCooldown,
    OnPurchaseProductDoesNotExist
};
// Some steps have no purchase.
using IAPCallback = std::function<void(Purchase const*)>;

void RegisterCallback(IAPCallbackType type, std::string identifier, IAPCallback callback);
bool UnregisterCallback(IAPCallbackType type, std::string const& identifier);
void UnregisterCallbacksForIdentifier(std::string const& identifier);
// Whether there ever was one.
bool CallbackIsRegistered(IAPCallbackType type);
// What a callback throws ends the round and reaches the library.
void CallCallbacksWithType(IAPCallbackType type, Purchase const* purchase = nullptr);

// The finer steps, for the analytics: the purchase's id, the step's name, such as "register_start", and a remark.
using VerboseLog = Event<std::string const&, std::string const&, std::string const&>;
VerboseLog& OnVerboseLog();
void OnVerboseLogCall(std::string const& purchaseId, std::string const& step, std::string const& extra = "");

}
