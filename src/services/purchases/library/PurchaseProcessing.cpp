/*
 * Leads a purchase from request to payment, and sorts what the service still holds open.
 * BeginPurchase enters a new id among the active purchases, Register announces it to the service,
 * and OpenStoreDialog hands over to the store. The store's answer returns later through
 * ProcessPurchase, which knows only the product; the active purchases link that product to its id
 * and payload. At a load, Reconcile must run before the store starts, so that an old payment finds
 * its entry.
 */
#include "services/purchases/library/PurchaseProcessing.h"

#include "core/collections/ListExtensions.h"
#include "core/collections/OrderedMap.h"
#include "engine/frame/Time.h"
#include "engine/services/Guid.h"
#include "services/iap/proto/error_response.pb.h"
#include "services/iap/proto/purchase_registration_request.pb.h"
#include "services/iap/proto/purchases_response.pb.h"
#include "services/purchases/library/IapCallbackManager.h"

namespace Com::Tarv::Iap {

using namespace IapCallbackManager;

namespace {

// Counted on Time::RealNow from the last dialog: one opened at 100 blocks others before 105, and
// at exactly 105 the next may open.
constexpr double nativePurchaseCooldown = 5;

// Ticks are 100 nanoseconds, counted from the start of year 1, so the start of 1970 gives
// 621,355,968,000,000,000. The seconds are clamped to the years 1 to 9999, which keeps the product
// within 64 bits. Of the nanoseconds, 250 make 2 ticks.
std::int64_t TicksOf(google::protobuf::Timestamp const& time) {
    constexpr std::int64_t secondsBefore1970 = 62'135'596'800, lastSecondOf9999 = 253'402'300'799;
    auto const seconds = std::clamp<std::int64_t>(time.seconds(), -secondsBefore1970, lastSecondOf9999);
    return (seconds + secondsBefore1970) * 10'000'000 + std::clamp(time.nanos(), 0, 999'999'999) / 100;
}

// One for each product; of equally new ones the first.
template <class Records> auto FilterForNewestUniquePurchases(Records const& records) {
    // A record without a creation time counts as the oldest.
    auto const created = [](auto const& record) { return record.has_created_at() ? TicksOf(record.created_at()) : 0; };
    OrderedMap<std::string, typename Records::value_type> newest;
    for (auto const& record : records)
        if (auto const* known = newest.get_if(record.product_identifier()); !known || created(record) > created(*known))
            newest.insert_or_assign(record.product_identifier(), record);
    return newest;
}

// The newest record is chosen before its state is looked at. If a product has an older pending
// record and a newer cancelled one, nothing becomes active for it.
template <class Records> void ActivateNewestIfPending(Records const& records, ActivePurchases& active) {
    for (auto const& [productId, record] : FilterForNewestUniquePurchases(records))
        if (record.state() == Models::PENDING) active.AddPurchase(productId, {record.id(), record.custom_payload()});
}

// Type keeps its default, Consumable, which is right for these records. The casts of state and
// store need both enums to keep the service's numbers.
Purchase PurchaseOfRecord(Models::Consumable const& record) {
    return {.PurchaseId = record.id(),
            .CustomPayload = record.custom_payload(),
            .ProductId = record.product_identifier(),
            .State = static_cast<PurchaseState>(record.state()),
            .ProviderTransactionId = record.transaction_id(),
            .Price = record.price(),
            .Currency = record.currency(),
            .UsdPrice = record.usd_price(),
            .UsdRevenue = record.usd_revenue(),
            .Store = static_cast<Store>(record.store()),
            .PurchasedAt = record.has_purchased_at() ? TicksOf(record.purchased_at()) : 0};
}

}

PurchaseProcessing::PurchaseProcessing(IapInitialization& initialization, std::unique_ptr<ApiClient::IApiConfig> config)
    : iapInitialization(initialization)
    , apiClient(std::move(config)) {}

void PurchaseProcessing::FetchUserPurchases(Callback onFetchSuccess, Callback onFetchFailure) {
    // Reconcile comes before the callback, because the callback boots the store.
    auto const fetched = [this, onFetchSuccess](Models::PurchasesResponse const& purchases) {
        Reconcile(purchases);
        onFetchSuccess();
    };
    apiClient.FetchUserPurchases(WhileAlive(*this, fetched),
                                 WhileAlive(*this, [=](Models::ErrorResponse const&) { onFetchFailure(); }));
}

void PurchaseProcessing::Reconcile(Models::PurchasesResponse const& purchases) {
    unclaimedConsumables.clear();
    std::vector<Models::Consumable> unclaimed;
    for (auto const& record : purchases.consumables()) {
        // The game has granted this one already, so only the claim is sent again, whatever the
        // record says.
        if (iapFulfillment.AwaitsClaim(record.id()))
            iapFulfillment.MarkPurchaseClaimed(record.id());
        else if (!record.claimed() && record.state() == Models::PENDING)
            unclaimed.push_back(record);
        else if (!record.claimed() && record.state() == Models::VALID)
            unclaimedConsumables.push_back(PurchaseOfRecord(record));
    }
    ActivateNewestIfPending(unclaimed, activePurchases);
    ActivateNewestIfPending(purchases.nonconsumables(), activePurchases);
    ActivateNewestIfPending(purchases.subscriptions(), activePurchases);
}

void PurchaseProcessing::FulfillUnclaimedConsumables() {
    // Emptied before the loop, so a second call can't deliver the same records again.
    for (Purchase const& purchase : std::exchange(unclaimedConsumables, {})) iapFulfillment.FulfillPurchase(purchase);
}

void PurchaseProcessing::BeginPurchase(std::string const& productId, std::string const& customPayload) {
    if (!iapInitialization.CanMakePurchases()) return CallCallbacksWithType(IAPCallbackType::OnPurchasesDisabled);
    // Made before the product is looked up, so that a failure has an id to be logged under.
    std::string const purchaseId = Guid::New();
    auto const product = iapInitialization.GetProductWrapper(productId);
    if (!product) {
        CallCallbacksWithType(IAPCallbackType::OnPurchaseProductDoesNotExist);
        return OnVerboseLogCall(purchaseId, "register_fail", "ProductIsNull");
    }
    // The entry must exist before PurchaseOf, which is given only the product and the state.
    activePurchases.AddPurchase(productId, {purchaseId, customPayload});
    Register(activePurchases.PurchaseOf(*product, PurchaseState::Pending));
}

void PurchaseProcessing::Register(Purchase const& purchase) {
    OnVerboseLogCall(purchase.PurchaseId, "register_start");
    CallCallbacksWithType(IAPCallbackType::OnBeforePurchaseRegistration, &purchase);

    Models::PurchaseRegistrationRequest request;
    request.set_id(purchase.PurchaseId);
    request.set_product_identifier(purchase.ProductId);
    request.set_custom_payload(purchase.CustomPayload);
    // The answer comes after this method has returned, so the handler owns a copy of the purchase.
    // The entry is removed last, after the listeners and the log have heard.
    auto const refused = [this, purchase](Models::ErrorResponse const& error) {
        Purchase failed = purchase;
        failed.State = PurchaseState::StateUnspecified;
        CallCallbacksWithType(IAPCallbackType::OnPurchaseRegistrationFailure, &failed);
        OnVerboseLogCall(failed.PurchaseId, "register_fail", error.message());
        activePurchases.RemovePurchase(failed.PurchaseId);
    };
    apiClient.RegisterPurchase(request, WhileAlive(*this, [this, purchase] { OpenStoreDialog(purchase); }),
                               WhileAlive(*this, refused));
}

void PurchaseProcessing::OpenStoreDialog(Purchase purchase) {
    std::string const& id = purchase.PurchaseId;
    OnVerboseLogCall(id, "register_success");
    // A deferred payment of the product has come in meanwhile and paid for it.
    if (iapFulfillment.AwaitsClaim(id) || activePurchases.GetPurchaseId(purchase.ProductId) != id) return;

    // The service has registered the purchase by now, so it must be cancelled there as well. A
    // refused try doesn't move the start of the cooldown, so repeated tries don't lengthen it.
    if (lastNativePurchaseBegin && Time::RealNow() < *lastNativePurchaseBegin + nativePurchaseCooldown) {
        purchase.State = PurchaseState::Cancelled;
        CallCallbacksWithType(IAPCallbackType::OnPurchaseDuringCooldown, &purchase);
        OnVerboseLogCall(id, "native_fail", "purchase_cooldown");
        return iapCancellation.NotifyCancelled(id);
    }
    lastNativePurchaseBegin = Time::RealNow();
    CallCallbacksWithType(IAPCallbackType::OnBeforeNativeFlow, &purchase);
    OnVerboseLogCall(id, "native_start");
    iapInitialization.StoreController().InitiatePurchase(purchase.ProductId);
}

void PurchaseProcessing::ProcessPurchase(StoreProductWrapper const& product) {
    Purchase purchase = activePurchases.PurchaseOf(product, PurchaseState::Valid);
    // A payment without an active purchase gets an id of its own, since MarkPurchaseClaimed passes
    // over an empty one.
    if (!activePurchases.IsActivePurchase(purchase.ProductId)) purchase.PurchaseId = Guid::New();
    OnVerboseLogCall(purchase.PurchaseId, "native_success");
    iapFulfillment.FulfillPurchase(purchase);
}

}
