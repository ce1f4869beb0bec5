// Where every buy button of a scene ends. A request on the bus is answered once, by StorePurchaseSuccess or
// StorePurchaseFailure. Payments that nobody is waiting for are granted here too; the lobby shows
// them.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "services/purchases/IapCallbackHandler.h"
#include "shop/store/StorePurchaseData.h"

class BaseController;

class PurchaseFlow : public EventListeningBehaviour {
public:
    void Initialize(BaseController& sceneController);
    // For scenes in which the player's data is there.
    void RegisterIapFlowCallbacks();

    void OnDestroy() override;

private:
    using FailureType = Services::Iap::IapCallbackHandler::FailureType;

    // A purchase for real money is running, and the screen takes no taps.
    bool Busy() const { return pendingIAPStorePurchaseContext.has_value(); }

    void DeliverPendingPurchases();
    void UnregisterIapFlowCallbacks();
    void OnSceneLeaves();
    void OnStorePurchaseRequest(StorePurchaseData const& request);
    void BuyWithCurrency(StorePurchaseData const& request);
    void StartIAPTransaction(StorePurchaseData const& request);
    void OnPurchaseSuccess(Com::Tarv::Iap::Purchase const& iapPurchase, bool purchaseWasInProgress);
    void OnPurchaseFailure(FailureType failureType, bool purchaseWasInProgress);
    void Fail(std::string_view messageKey);
    void OnPurchaseFlowComplete();

    Ref<BaseController> controller;
    std::optional<StorePurchaseData> pendingIAPStorePurchaseContext;
    DateTime askedAt; // when its button was tapped
    bool registered = false;
    bool waitsForTutorial = false;
};
