/*
 * Plays the store's part in a purchase. Initialize notes the products and Start opens the ledger;
 * InitiatePurchase gets an answer from the script or the sheet, and Conclude makes of it a
 * failure, a deferred payment or a paid one. The ledger ties these steps together: a paid purchase
 * is written there, then reported to the service and handed to the listener. Purchases and
 * confirmations must wait for OnInitialized, since there is no ledger before it.
 */
#include "services/purchases/billing/SimulatedStore.h"

#include "core/web/RequestQueue.h"
#include "core/web/ServiceConfig.h"
#include "engine/frame/Guard.h"
#include "engine/frame/RunState.h"
#include "engine/objects/SceneObject.h"
#include "engine/services/Guid.h"

namespace Com::Tarv::Iap {

// The pause after a failed report; the number of tries has no limit.
static constexpr double secondsBetweenReports = 5;

static std::string DollarText(int cents) {
    // Cents below 10 need the extra zero: 499 gives "$4.99" and 1005 gives "$10.05".
    return "$" + std::to_string(cents / 100) + (cents % 100 < 10 ? ".0" : ".") + std::to_string(cents % 100);
}

SimulatedStore::SimulatedStore(std::string customer, std::map<std::string, Listing> onSale)
    : ApiClient(std::make_unique<ServiceConfig>("/iap"))
    , player(std::move(customer))
    , listings(std::move(onSale)) {}

SimulatedStore::~SimulatedStore() {
    if (sheet) Destroy(*sheet);
}

void SimulatedStore::Later(double seconds, Callback action) {
    // WhileAlive ties the action to this store, so a timer that ends after its destruction does
    // not touch it.
    Com::Tarv::ApiClient::RunLater(seconds, WhileAlive(*this, std::move(action)));
}

void SimulatedStore::Initialize(IStoreListener& newListener, std::vector<InitializationProduct> const& products) {
    listener = newListener;
    auto const& script = RunState<Script>();
    // Product knows declared products only, so one without a listing, or one that the script
    // hides, is not for sale.
    for (auto const& [id, type] : products)
        if (listings.contains(id) && !script.UnlistedProducts.contains(id)) declared[id] = type;
    Later(script.DelaySeconds, [this] { Start(); });
}

void SimulatedStore::Start() {
    // The script is read now, not in Initialize, so it can still change during the delay. Guard
    // turns a ledger that throws into a failed start.
    if (RunState<Script>().FailsToStart || !Guard("the store's payments", [&] { ledger.emplace(player); }))
        return listener->OnInitializeFailed({"PurchasingUnavailable", "The store could not be opened"});
    // Takes up the reports that an earlier run did not get through. Deferred payments wait for
    // their approval.
    for (Payment const& payment : ledger->Payments())
        if (!payment.Deferred && !payment.Reported) Report(payment);
    listener->OnInitialized();
}

void SimulatedStore::DeliverOpenPayments() {
    // The loop runs over copies, because the listener may confirm a payment at once and so change
    // the ledger. Payments for undeclared products are passed over and stay written.
    for (Payment const& payment : ledger->Payments())
        if (auto const product = Product(payment.Product); product && payment.IsOpen())
            listener->ProcessPurchase(*product);
}

std::optional<StoreProductWrapper> SimulatedStore::Product(std::string const& productId) const {
    if (!ledger || !declared.contains(productId)) return std::nullopt;
    auto const& [title, cents] = listings.at(productId);
    StoreProductWrapper product{productId, declared.at(productId), title, DollarText(cents), cents / 100.0, "USD"};
    // A deferred or confirmed payment leaves the transaction and the receipt empty.
    if (Payment const* payment = ledger->Find(productId); payment && payment->IsOpen()) {
        product.TransactionId = payment->Transaction;
        product.Receipt = "simulated:" + payment->Transaction;
    }
    return product;
}

void SimulatedStore::InitiatePurchase(std::string const& productId) {
    auto const& script = RunState<Script>();
    // Also while the service has not heard of the last payment: it would take that one for the new purchase.
    if (ledger->Find(productId))
        return Later(0, [=, this] { Fail(productId, {"ExistingPurchasePending", "An earlier payment is open"}); });
    // The answer is copied here, so a change of the script during the delay does not touch this
    // purchase.
    if (auto const answer = script.Answer)
        return Later(script.DelaySeconds, [=, this] { Conclude(productId, *answer); });

    // The product must be declared, as value() throws without one.
    sheet = OpenSheet(Product(productId).value(), WhileAlive(*this, [=, this](bool paid) {
                          Conclude(productId, paid ? Outcome::Bought : Outcome::Cancelled);
                      }));
}

void SimulatedStore::Conclude(std::string const& productId, Outcome outcome) {
    if (outcome == Outcome::Cancelled) return Fail(productId, {BillingFailure::UserCancelled});
    if (outcome == Outcome::Declined) return Fail(productId, {"PaymentDeclined"});

    // Taken before the payment is written, so it has no transaction or receipt yet; the listener
    // gets a deferred product in this form.
    auto const product = Product(productId).value();
    Payment const payment{.Player = player,
                          .Product = productId,
                          .Transaction = Guid::New(),
                          .Price = product.LocalizedPrice,
                          .Currency = product.IsoCurrencyCode,
                          .Deferred = outcome == Outcome::Deferred};
    // If the payment cannot be written down, the purchase fails before the service or the game
    // hears of it.
    if (!Guard("a payment", [&] { ledger->Put(payment); }))
        return Fail(productId, {"Unknown", "The payment could not be written down"});
    if (payment.Deferred) return listener->OnPurchaseDeferred(product);
    Report(payment);
    // Asked for anew: the ledger now holds the open payment, so the product carries its
    // transaction and receipt.
    listener->ProcessPurchase(*Product(productId));
}

void SimulatedStore::Fail(std::string const& productId, BillingFailure const& failure) {
    listener->OnPurchaseFailed(Product(productId).value(), failure);
}

void SimulatedStore::ApproveDeferredPayments() {
    for (Payment payment : ledger->Payments()) {
        // Clears the flag and, by its old value, skips payments that were not deferred.
        if (!std::exchange(payment.Deferred, false)) continue;
        ledger->Put(payment);
        Report(payment);
        Later(0, [this, id = payment.Product] { listener->ProcessPurchase(Product(id).value()); });
    }
}

void SimulatedStore::ConfirmPendingPurchase(std::string const& productId) {
    Payment const* open = ledger->Find(productId);
    // A deferred payment cannot be confirmed before its approval, and a second confirmation does
    // nothing.
    if (!open || !open->IsOpen()) return;
    Payment confirmed = *open;
    confirmed.Confirmed = true;
    // Put drops the payment if the service has heard of it; otherwise it stays until Report
    // succeeds.
    ledger->Put(confirmed);
}

void SimulatedStore::Report(Payment const& payment) {
    Json const facts = Json::Object()
                           .Set("player", payment.Player)
                           .Set("product", payment.Product)
                           .Set("transaction", payment.Transaction)
                           .Set("price", payment.Price)
                           .Set("currency", payment.Currency);
    auto const heard = [this, payment](HttpResponse const& response) {
        // Sends the same facts again, with the same transaction.
        if (!response.Succeeded()) return Later(secondsBetweenReports, [this, payment] { Report(payment); });
        if (Payment const* written = ledger->Find(payment.Product)) {
            // The entry is read afresh, because the game may have confirmed it while the request
            // was out; writing the captured copy would set Confirmed back to false.
            Payment reported = *written;
            reported.Reported = true;
            ledger->Put(reported);
        }
    };
    Request(Com::Tarv::ApiClient::RequestWithData("POST", "/api/payments", facts), WhileAlive(*this, heard));
}

}
