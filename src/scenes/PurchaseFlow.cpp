/*
 * Answers buy requests from the event bus. A request without a purchase fails at once, one for
 * currency is settled within the call, and one for real money goes to QzoIapService and comes back
 * through the callbacks registered here. The pending request ties the steps of a store purchase
 * together: while it is set, Busy() holds and the overlay covers the screen. Initialize must come
 * first, because it sets the controller that overlay and messages need. Payments that this flow
 * did not start arrive through the same callbacks and are granted without a waiting request.
 */
#include "scenes/PurchaseFlow.h"

#include "app/Quizora.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/UtilitiesEventKeys.h"
#include "core/time/QzoSystemTime.h"
#include "lobby/tutorial/FTUEManager.h"
#include "player/RemoteDataUpdater.h"
#include "player/User.h"
#include "scenes/BaseController.h"
#include "scenes/LevelManager.h"
#include "services/purchases/library/IapFulfillment.h"
#include "shop/purchases/LatePurchases.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/purchases/QzoIapDataFactory.h"
#include "shop/purchases/QzoIapService.h"
#include "shop/store/OutOfCurrencyModalData.h"
#include "ui/ScreenKit.h"
#include "ui/dialogs/OfflineModalData.h"
#include "ui/sound/SoundManager.h"

// The goods are the player's by now, whatever a listener does.
template <class Key, class... Payload> static void AnnounceAfterGrant(Key key, Payload const&... payload) {
    Guard("announcing a purchase", [&] { EventManager::Trigger(key, payload...); });
}

static void UploadAfterPurchase() {
    Guard("uploading a purchase", [] {
        if (RemoteDataUpdater::IsReadyForUpdate()) RemoteDataUpdater::UploadPlayerData();
    });
}

void PurchaseFlow::Initialize(BaseController& sceneController) {
    controller = sceneController;
    Listen(EventKeys::StorePurchaseRequest, [this](auto const& request) { OnStorePurchaseRequest(request); });
    LevelManager::Instance().SceneLeaves().Add(*this, [this] { OnSceneLeaves(); });
}

void PurchaseFlow::RegisterIapFlowCallbacks() {
    // The order of the tests matters: while the scene leaves, the exchange is not reached, so
    // registered stays false and OnDestroy has nothing to clear. A repeated call finds true and
    // adds no second set of listeners.
    if (LevelManager::Instance().SceneIsLeaving() || std::exchange(registered, true)) return;
    auto& service = QzoIapService::Instance();
    service.CallbackService().RegisterToIapFlowCallbacks(
        [flow = Ref(*this)](auto const& purchase, bool running) { flow->OnPurchaseSuccess(purchase, running); },
        [flow = Ref(*this)](FailureType type, bool running) { flow->OnPurchaseFailure(type, running); });
    Listen(EventKeys::FTUEStateChanged, [this] {
        // A payment held back by a lesson is asked for again once the tutorial has no transaction
        // open. DeliverPendingPurchases drops the flag first, so further state changes don't ask
        // again unless another payment is held back.
        if (waitsForTutorial && !FTUEManager::TransactionInProgress()) DeliverPendingPurchases();
    });
    // After a start without a network there are no prices yet.
    Listen(UtilitiesEventKeys::ServerTimeStateChange, [](TimeSpan) {
        if (QzoSystemTime::HasServerTime()) QzoIapService::Instance().Load();
    });
    DeliverPendingPurchases();
}

// When the scene's screens are there to show the new amounts.
void PurchaseFlow::DeliverPendingPurchases() {
    waitsForTutorial = false;
    Waiting::AtFrameEnd(*this, 1, [] { QzoIapService::Instance().DeliverPendingPurchases(); });
}

// Called when the scene leaves and again on destruction. The exchange makes the second call do
// nothing; otherwise it could clear the callbacks that the next scene's flow has registered on the
// shared service by then.
void PurchaseFlow::UnregisterIapFlowCallbacks() {
    if (std::exchange(registered, false)) QzoIapService::Instance().CallbackService().ClearQzoIapCallbacks();
}

// A purchase that has begun is answered in the next scene; one that still waits for the store ends here.
void PurchaseFlow::OnSceneLeaves() {
    UnregisterIapFlowCallbacks();
    if (!Busy() || QzoIapService::Instance().PurchaseInProgress()) return;
    // The pending request is cleared before the event, so a listener already finds the flow free.
    // Fail is not used, since its message would open in a scene that is going away.
    OnPurchaseFlowComplete();
    EventManager::Trigger(EventKeys::StorePurchaseFailure);
}

void PurchaseFlow::OnDestroy() {
    UnregisterIapFlowCallbacks();
    EventListeningBehaviour::OnDestroy();
}

void PurchaseFlow::OnStorePurchaseRequest(StorePurchaseData const& request) {
    if (!request.Purchase) return EventManager::Trigger(EventKeys::StorePurchaseFailure);
    if (!request.Purchase->InAppPurchase()) return BuyWithCurrency(request);
    if (QzoSystemTime::HasServerTime()) return StartIAPTransaction(request);
    // The failure event travels as the dialog's callback, so the request stays unanswered while
    // the dialog is open.
    EventManager::Trigger(EventKeys::ShowOfflineModal, {"IAP", EventManager::Action(EventKeys::StorePurchaseFailure)});
}

void PurchaseFlow::BuyWithCurrency(StorePurchaseData const& request) {
    Model::Purchase const& purchase = *request.Purchase;
    if (!Quizora::User->CanAfford(purchase.InputItem, purchase.GetInputQuantity())) {
        EventManager::Trigger(EventKeys::StorePurchaseFailure);
        return EventManager::Trigger(EventKeys::ShowOutOfCurrencyModal,
                                     OutOfCurrencyModalData::GetDataForCurrencyCost(
                                         purchase.InputItem, OutOfCurrencyContext::CurrencyPurchase, purchase.Reference,
                                         {}, request.OutOfCurrencyMiniStoreOptionalMessage));
    }
    // The result is empty when nothing was bought. Otherwise the goods are granted already, so
    // both announcements below are guarded.
    auto const success = PurchaseGrants::BuyWithCurrency(request);
    if (!success) return Fail("purchase_failed");
    SoundManager::PlaySound("purchase");
    AnnounceAfterGrant(EventKeys::StorePurchaseSuccess, *success);
    AnnounceAfterGrant(EventKeys::PurchaseFirstTimeBonusesUpdated);
}

void PurchaseFlow::StartIAPTransaction(StorePurchaseData const& request) {
    // One store purchase at a time. The service is asked too, because a purchase may have begun in
    // the scene before, of which this flow's own state knows nothing.
    if (Busy() || QzoIapService::Instance().PurchaseInProgress()) return;
    // Set before Load, because begin and fail both do nothing unless Busy().
    pendingIAPStorePurchaseContext = request;
    askedAt = QzoSystemTime::Now();
    controller->ShowFullscreenOverlay();

    auto const begin = [this, request] {
        // The wait for the store may have ended meanwhile: OnSceneLeaves clears the request, and
        // then no purchase may begin.
        if (!Busy()) return;
        QzoIapService::Instance().BeginPurchase(*request.Purchase, request.NameForLogging(), request.LoggingLocation);
    };
    auto const fail = [this] {
        if (!Busy()) return;
        OnPurchaseFlowComplete();
        Fail("purchase_failed");
    };
    QzoIapService::Instance().Load(WhileAlive(*this, begin), WhileAlive(*this, fail));
}

void PurchaseFlow::OnPurchaseSuccess(Com::Tarv::Iap::Purchase const& iapPurchase, bool purchaseWasInProgress) {
    // A purchase can be in progress without being awaited here, when it began in the previous
    // scene. It then gets an empty request that holds just the catalogue purchase.
    bool const awaited = purchaseWasInProgress && Busy();
    auto request = awaited ? *pendingIAPStorePurchaseContext : StorePurchaseData();
    request.Purchase = Services::Iap::QzoIapDataFactory::CataloguePurchaseOf(iapPurchase);
    // What is granted in the middle of a lesson may still be taken back, so the payment stays open until its end.
    waitsForTutorial = FTUEManager::TransactionInProgress();
    bool const grantable = !waitsForTutorial && QzoIapService::ValidateIapPurchase(&iapPurchase);
    // What an event added when the button was tapped comes, even if it ended while the player paid.
    auto payment = iapPurchase;
    // Tapped at 11:59, event over at 12:00, paid at 12:02: Fulfill sees 11:59. Only the copy
    // changes; validation above has used the store's own data.
    if (awaited) payment.PurchasedAt = askedAt.Ticks();
    auto const success = grantable ? PurchaseGrants::Fulfill(payment, request) : std::nullopt;

    // Ends the wait before any message or event. The request was copied above, and awaited keeps
    // its value although Busy() is now false.
    if (purchaseWasInProgress) OnPurchaseFlowComplete();
    if (!success) {
        if (purchaseWasInProgress) Fail("purchase_delayed");
        // The exception tells the caller that nothing was granted, so it must not be swallowed
        // here. The player sees a message only if a purchase was in progress.
        throw Com::Tarv::Iap::PostProcessPurchaseFulfillmentException("The purchase was not granted");
    }
    if (purchaseWasInProgress) SoundManager::PlaySound("purchase");
    // A purchase in progress was uploaded in OnPurchaseFlowComplete, after the grant; a payment
    // from the background needs its own upload.
    if (purchaseWasInProgress)
        AnnounceAfterGrant(EventKeys::StorePurchaseSuccess, *success);
    else
        UploadAfterPurchase();
    // The dialog that waited for it may have gone with the scene before.
    if (!awaited) Guard("announcing a purchase", [&] { LatePurchases::Add(*success); });
    AnnounceAfterGrant(EventKeys::PurchaseFirstTimeBonusesUpdated);
}

void PurchaseFlow::OnPurchaseFailure(FailureType failureType, bool purchaseWasInProgress) {
    // A failure without a purchase in progress has nobody to tell, so it passes without sound,
    // message or event.
    if (!purchaseWasInProgress) return;
    OnPurchaseFlowComplete();
    Fail(failureType == FailureType::Disabled   ? "purchase_disabled"
         : failureType == FailureType::Deferred ? "purchase_deferred"
                                                : "purchase_failed");
}

void PurchaseFlow::Fail(std::string_view messageKey) {
    SoundManager::PlaySound("error");
    controller->ShowConfirmationModalNextFrame(
        {.Title = TranslationStore::GetText("sorry"), .Description = TranslationStore::GetText(messageKey)});
    // Raised at once, while the message waits for the next frame.
    EventManager::Trigger(EventKeys::StorePurchaseFailure);
}

void PurchaseFlow::OnPurchaseFlowComplete() {
    UploadAfterPurchase();
    pendingIAPStorePurchaseContext.reset();
    controller->HideFullscreenOverlay();
}
