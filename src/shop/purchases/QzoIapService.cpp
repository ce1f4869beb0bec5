/*
 * Connects the game to the purchase library and decides what each outcome means for the scene and
 * the analytics. Load hands the real-money products to the library under the current player's id,
 * and BeginPurchase marks a request as running before it asks for payment. Outcomes come back
 * through callbackHandler to OnPurchaseSuccess or OnPurchaseFailed, which clear that mark and pass
 * the result on. A failure that ends a request while no scene listens waits in
 * failureBetweenScenes for DeliverPendingPurchases. Whatever belongs to one player is dropped by
 * ForgetFormerPlayer as soon as the account differs.
 */
#include "shop/purchases/QzoIapService.h"

#include "core/flow/EventManager.h"
#include "core/flow/keys/AccountKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "core/web/ServiceConfig.h"
#include "data/sync/RemotePlayerDataManager.h"
#include "engine/services/Device.h"
#include "player/RemoteDataUpdater.h"
#include "services/analytics/reports/ShopReports.h"
#include "services/attribution/InstallAttribution.h"
#include "services/authentication/AuthUserData.h"
#include "services/purchases/billing/SimulatedStore.h"
#include "services/purchases/library/IapManager.h"
#include "shop/PurchaseReports.h"
#include "shop/purchases/GrantedPurchases.h"
#include "shop/purchases/QzoIapDataFactory.h"
#include "ui/format/TextFormatter.h"

namespace Services::Iap {

using Com::Tarv::Iap::IapManager;
using enum Com::Tarv::Iap::IapCallbackManager::IAPCallbackType;
using FailureType = IapCallbackHandler::FailureType;

void QzoIapService::Setup() {
    // The flag is set before the registrations, so a second call returns here and no handler is
    // registered twice.
    if (std::exchange(isSetup, true)) return;
    // In this order, so that a purchase is reported only once it is granted.
    ListenToOutcomes();
    ReportOutcomes();
    Com::Tarv::Iap::GrantIsSafe = GrantedPurchases::IsUploaded;
    // The event alone does not unload anything: ForgetFormerPlayer compares the ids, so an update
    // for the same player changes nothing.
    accountListener->Listen(EventKeys::AuthUpdate, [this] { ForgetFormerPlayer(); });
}

void QzoIapService::ListenToOutcomes() {
    // Makes one handler for each kind of failure. The type is captured by value because the
    // handlers outlive this method.
    auto const fails = [this](FailureType type) {
        return [this, type](IapPurchase const* purchase) { OnPurchaseFailed(type, purchase); };
    };
    // The first handler replaces the empty id left by BeginPurchase, so that later outcomes can be
    // matched to the request. A deferred purchase ends the request as a failure; if it is paid
    // later, its success arrives as one that was not running.
    callbackHandler.RegisterToRawCallbacksWithId(
        "purchase_flow", {{OnBeforePurchaseRegistration,
                           [this](IapPurchase const* purchase) { runningPurchaseId = purchase->PurchaseId; }},
                          {Com::Tarv::Iap::IapCallbackManager::IAPCallbackType::OnPurchaseSuccess,
                           [this](IapPurchase const* purchase) { OnPurchaseSuccess(*purchase); }},
                          {OnPurchaseDeferred, fails(FailureType::Deferred)},
                          {OnPurchaseDuringCooldown, fails(FailureType::Failure)},
                          {OnPurchaseRegistrationFailure, fails(FailureType::Failure)},
                          {OnPurchaseNativeFailure, fails(FailureType::Failure)},
                          {OnPurchasesDisabled, fails(FailureType::Disabled)},
                          {OnPurchaseProductDoesNotExist, fails(FailureType::Failure)},
                          {OnPurchaseCancelled, fails(FailureType::Failure)}});
}

void QzoIapService::ReportOutcomes() {
    using namespace QuizoraLogger;
    // Wraps a report for the callback list and copies it, since the handler outlives this call.
    // The purchase is dereferenced, so these handlers must not be given null. A native failure is
    // the one outcome reported with validOnClient false.
    auto const reports = [](std::function<void(PurchaseDetails const&)> report, bool validOnClient = true) {
        return [=](IapPurchase const* purchase) {
            Guard("reporting a purchase",
                  [&] { report(QzoIapDataFactory::ConstructPurchaseDetails(*purchase, validOnClient)); });
        };
    };
    auto const success = [this](PurchaseDetails const& details) {
        // OnPurchaseSuccess sets this flag for a purchase that was already granted. Without the
        // check, another delivery of the same payment would be counted as revenue again.
        if (deliveryIsRepeated) return;
        PurchaseSuccess(details);
        Utilities::InstallAttribution::TrackUsdRevenue(details.USAPrice);
    };
    callbackHandler.RegisterToValidPurchaseCallbacksWithId(
        "logger", {{OnBeforePurchaseRegistration, reports(QuizoraLogger::BeginPurchase)},
                   {OnPurchaseCancelled, reports(CancelPurchase)},
                   {OnPurchaseDeferred, reports(InvalidPurchase)},
                   {OnPurchaseDuringCooldown, reports(InvalidPurchase)},
                   {OnPurchaseRegistrationFailure, reports(InvalidPurchase)},
                   {OnPurchaseNativeFailure, reports(InvalidPurchase, false)},
                   {Com::Tarv::Iap::IapCallbackManager::IAPCallbackType::OnPurchaseSuccess, reports(success)}});
    callbackHandler.RegisterToIapLifecycleLogs(LogIapLifeCycle);
}

void QzoIapService::Load(Callback onLoadSuccess, Callback onLoadFailure) {
    Setup();
    // Must come before the check below, or a library still loaded for another player would pass as
    // ready. It also sets the player id that the store is created with further down.
    ForgetFormerPlayer();
    if (IAPManagerInitialized()) return void(SafeInvoke(onLoadSuccess));
    // Goods granted now would be overwritten.
    if (RemotePlayerDataManager::AwaitsServersCopy()) return void(SafeInvoke(onLoadFailure));

    std::vector<Com::Tarv::Iap::InitializationProduct> products;
    std::map<std::string, Com::Tarv::Iap::SimulatedStore::Listing> listings;
    // The product list and the listings must use the same id for a purchase, so both are filled in
    // one pass.
    for (auto const& purchase : PurchaseStore::All([](Model::Purchase const& row) { return row.InAppPurchase(); })) {
        products.push_back({BuildProductId(*purchase)});
        listings[BuildProductId(*purchase)] = {purchase->ProductName(), purchase->InputQuantityRaw};
    }
    // The caller hears of the success before the event goes out. When the library was ready
    // already, Load returns earlier and the event is not triggered again.
    auto const loaded = [onLoadSuccess] {
        SafeInvoke(onLoadSuccess);
        EventManager::Trigger(EventKeys::OnIAPServiceInitialized);
    };
    IapManager::Instance().Load(products, std::make_unique<Com::Tarv::Iap::SimulatedStore>(player, listings),
                                std::make_unique<ServiceConfig>("/iap"), true, loaded, std::move(onLoadFailure));
}

// The reset has to come last: ending the running request may itself store a failure when no scene
// listens, and the next player would then be told of it. Null stands for the running request here.
void QzoIapService::Unload() {
    IapManager::Instance().Unload();
    if (PurchaseInProgress()) OnPurchaseFailed(FailureType::Failure, nullptr);
    failureBetweenScenes.reset();
}

void QzoIapService::ForgetFormerPlayer() {
    // The new id is stored before Unload runs. With "a" stored and "b" signed in, player becomes
    // "b" and the library is unloaded; with "a" in both, nothing happens.
    if (std::exchange(player, AuthUserData::UserId()) != AuthUserData::UserId()) Unload();
}

bool QzoIapService::IAPManagerInitialized() const { return IapManager::Instance().StoreBillingInitialized(); }

void QzoIapService::DeliverPendingPurchases() {
    ForgetFormerPlayer();
    // Without a listener the kept failure stays where it is, and OnPurchaseSuccess would refuse
    // the retried deliveries anyway.
    if (!callbackHandler.HasFlowListeners()) return;
    // The failure is taken out before the listeners run, so it is told once even if one of them
    // calls back in here. It is passed as running because OnPurchaseFailed keeps no other kind.
    if (auto const failure = std::exchange(failureBetweenScenes, std::nullopt))
        callbackHandler.TriggerPurchaseFailureCallbacks(*failure, true);
    IapManager::Instance().RetryPendingDeliveries();
}

void QzoIapService::BeginPurchase(Model::Purchase const& purchase, std::optional<std::string> loggingName,
                                  std::optional<std::string> loggingLocation) {
    auto const payload = QzoIapDataFactory::ConstructPurchasePayload(purchase, loggingName, loggingLocation);
    // Set before the library is asked, so that an outcome arriving within that call already finds
    // a running request to end.
    OverridePurchaseInProgress(true);
    IapManager::Instance().Purchase(BuildProductId(purchase), payload.Serialize());
}

void QzoIapService::OverridePurchaseInProgress(bool inProgress) {
    // An empty id means running but not yet named, which differs from no value at all. Turning it
    // on again keeps an id that is already known.
    runningPurchaseId = inProgress ? std::optional(runningPurchaseId.value_or("")) : std::nullopt;
}

// A failure without a purchase is that of the request which is just beginning.
bool QzoIapService::EndIfRunning(IapPurchase const* iapPurchase) {
    // With "p7" running, an outcome for "p5" returns false and leaves the mark, while one for "p7"
    // or without a purchase clears it and returns true.
    if (!runningPurchaseId || (iapPurchase && iapPurchase->PurchaseId != *runningPurchaseId)) return false;
    runningPurchaseId.reset();
    return true;
}

void QzoIapService::OnPurchaseSuccess(IapPurchase const& iapPurchase) {
    using Pending = Com::Tarv::Iap::PostProcessPurchaseFulfillmentException;
    // Both refusals come before the running mark is cleared or a listener is called, so a later
    // delivery can still be matched to its request.
    if (player != AuthUserData::UserId()) throw Pending("Somebody else is playing");
    if (!callbackHandler.HasFlowListeners()) throw Pending("No scene is there to grant it");

    deliveryIsRepeated = GrantedPurchases::Contains(iapPurchase);
    // Goods are not granted a second time. The player's data is uploaded if it does not hold the
    // grant yet, and the outcome is a failure so that a request waiting for this purchase still
    // ends.
    if (deliveryIsRepeated) {
        if (!GrantedPurchases::IsUploaded(iapPurchase) && RemoteDataUpdater::IsReadyForUpdate())
            RemoteDataUpdater::UploadPlayerData();
        return OnPurchaseFailed(FailureType::Failure, &iapPurchase);
    }
    // EndIfRunning is evaluated before the listeners are called, so they already see no purchase
    // in progress and may begin the next one.
    callbackHandler.TriggerPurchaseSuccessCallbacks(iapPurchase, EndIfRunning(&iapPurchase));
}

void QzoIapService::OnPurchaseFailed(FailureType failureType, IapPurchase const* iapPurchase) {
    bool const wasRunning = EndIfRunning(iapPurchase);
    // Only the failure of a running request is kept, and a later one replaces it.
    if (wasRunning && !callbackHandler.HasFlowListeners()) failureBetweenScenes = failureType;
    callbackHandler.TriggerPurchaseFailureCallbacks(failureType, wasRunning);
}

std::string QzoIapService::BuildProductId(Model::Purchase const& purchase) {
    // "app" and "coins" give "app.coins". Loading, buying and price lookup all build the id here,
    // so a change affects all three together.
    return std::string(Device::ProductIdentifier) + "." + purchase.StoreReference();
}

bool QzoIapService::ValidateIapPurchase(IapPurchase const* iapPurchase) {
    // The order matters: null is ruled out before the fields are read. A purchase that the
    // catalogue does not know is rejected too. callbackHandler is constructed with this check.
    return iapPurchase && !iapPurchase->ProductId.empty() && QzoIapDataFactory::CataloguePurchaseOf(*iapPurchase);
}

QzoProductMetaData QzoIapService::GetProductMetaData(Model::Purchase const& purchase) const {
    if (auto const product = IapManager::Instance().GetStoreProductWrapper(BuildProductId(purchase)))
        return {product->LocalizedPriceString, product->LocalizedPrice};
    // The quantity is in cents: 499 becomes 4.99. Dividing by 100.0 rather than 100 keeps the
    // fraction.
    return {TextFormatter::UnlocalizedRealMoneyPrice(purchase.GetInputQuantity()), purchase.GetInputQuantity() / 100.0};
}

std::string QzoIapService::GetLocalizedPrice(Model::Purchase const& purchase) const {
    return GetProductMetaData(purchase).LocalizedPriceString;
}

}
