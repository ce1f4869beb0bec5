// Stands between the purchase library's many callbacks and the scene, which only wants to know how a purchase ended.
#pragma once
#include "services/purchases/library/IapCallbackManager.h"

namespace Services::Iap {

struct IapCallbackRegistration {
    Com::Tarv::Iap::IapCallbackManager::IAPCallbackType CallbackType;
    Com::Tarv::Iap::IapCallbackManager::IAPCallback CallbackFunc;
};

class IapCallbackHandler {
public:
    using Purchase = Com::Tarv::Iap::Purchase;
    using Registrations = std::vector<IapCallbackRegistration>;
    enum class FailureType { Failure, Deferred, Disabled };
    // The flag is true for the purchase that the player is waiting for.
    using SuccessListener = std::function<void(Purchase const&, bool purchaseWasInProgress)>;
    using FailureListener = std::function<void(FailureType, bool purchaseWasInProgress)>;

    explicit IapCallbackHandler(std::function<bool(Purchase const*)> validation)
        : iapPurchaseValidation(std::move(validation)) {}

    void RegisterToRawCallbacksWithId(std::string const& identifier, Registrations const& registrations);
    // These hear only of purchases whose payload is in order.
    void RegisterToValidPurchaseCallbacksWithId(std::string const& identifier, Registrations const& registrations);
    void UnregisterAllCallbacksWithId(std::string const& identifier);
    void RegisterToIapLifecycleLogs(Com::Tarv::Iap::IapCallbackManager::VerboseLog::Listener action);

    void RegisterToIapFlowCallbacks(SuccessListener purchaseSuccess, FailureListener purchaseFailure);
    // Everybody's.
    void ClearQzoIapCallbacks() { flowListeners.clear(); }
    bool HasFlowListeners() const { return !flowListeners.empty(); }
    // What a listener throws reaches the caller.
    void TriggerPurchaseSuccessCallbacks(Purchase const& iapPurchase, bool purchaseWasInProgress) const;
    void TriggerPurchaseFailureCallbacks(FailureType failureType, bool purchaseWasInProgress) const;

private:
    std::function<bool(Purchase const*)> iapPurchaseValidation;
    std::vector<std::pair<SuccessListener, FailureListener>> flowListeners;
};

}
