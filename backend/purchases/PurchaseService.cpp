/*
 * Records purchases in one SQLite table and speaks protobuf with the client, except for payments,
 * which arrive as JSON. A purchase starts as pending in Register, becomes valid when NotePayment
 * matches a payment to it, or cancelled through Cancel; Claim sets a flag beside that state. Fetch
 * gives a player his whole list, oldest first. Requests run one at a time under the mutex in
 * Handle, which also turns exceptions into protobuf errors.
 */
#include "backend/purchases/PurchaseService.h"

#include "backend/Refusal.h"
#include "core/time/DeviceClock.h"
#include "core/time/TimeTools.h"
#include "engine/values/JsonRecords.h"
#include "services/iap/proto/error_response.pb.h"
#include "services/iap/proto/purchase_registration_request.pb.h"
#include "services/iap/proto/purchases_response.pb.h"

namespace {

constexpr char const* protobuf = "application/x-protobuf";
// These numbers are stored in the state column and cast back in Fetch, so changing them in the
// enum would change the meaning of rows already written.
constexpr int pending = tarv::iap::PENDING, cancelled = tarv::iap::CANCELLED, valid = tarv::iap::VALID;

std::int64_t NowInMilliseconds() { return DateTimeExtensions::MillisecondsSinceEpoch(DeviceClock::UtcNow()); }

void SetTime(google::protobuf::Timestamp& time, std::int64_t milliseconds) {
    // Splits into whole seconds and the rest in nanoseconds: 1234 ms gives 1 s and 234,000,000 ns.
    time.set_seconds(milliseconds / 1000);
    time.set_nanos(static_cast<int>(milliseconds % 1000) * 1'000'000);
}

void Refuse(httplib::Response& response, int status, std::string const& reason) {
    tarv::iap::ErrorResponse error;
    SetTime(*error.mutable_timestamp(), NowInMilliseconds());
    error.set_status(status);
    error.set_message(reason);
    response.status = status;
    response.set_content(error.SerializeAsString(), protobuf);
}

}

PurchaseService::PurchaseService(std::filesystem::path const& file, PlayerOfRequest signedIn)
    : playerOf(std::move(signedIn))
    , data(file) {
    // A table that exists already is left as it is, so a column added here does not reach older
    // files by itself.
    data.Execute("CREATE TABLE IF NOT EXISTS purchases (id TEXT PRIMARY KEY NOT NULL, player TEXT NOT NULL, "
                 "product TEXT NOT NULL, payload TEXT NOT NULL, state INTEGER NOT NULL, created INTEGER NOT NULL, "
                 "claimed INTEGER NOT NULL DEFAULT 0, payment TEXT NOT NULL DEFAULT '', price REAL NOT NULL DEFAULT 0, "
                 "currency TEXT NOT NULL DEFAULT '', paid INTEGER NOT NULL DEFAULT 0);");
}

void PurchaseService::Serve(httplib::Server& server) {
    server.Get("/iap/api/purchases", Handle(&PurchaseService::Fetch));
    server.Post("/iap/api/purchases/register", Handle(&PurchaseService::Register));
    server.Post("/iap/api/purchases/([^/]+)/claim", Handle(&PurchaseService::Claim));
    server.Post("/iap/api/purchases/([^/]+)/cancel", Handle(&PurchaseService::Cancel));
    server.Post("/iap/api/payments", Handle(&PurchaseService::NotePayment));
}

// Each call writes with one statement, so none needs a transaction.
httplib::Server::Handler PurchaseService::Handle(Answer answer) {
    return [this, answer](Request const& request, httplib::Response& response) {
        // Register reads the newest time before it inserts, and NotePayment looks for the
        // transaction before it updates. The lock keeps other requests from getting between the
        // two statements.
        std::lock_guard lock(mutex);
        // The catch clauses are tried from top to bottom, so the general one has to stay last, or
        // malformed JSON would be answered with 500 instead of 400.
        try {
            auto const player = playerOf(request);
            if (!player) throw Refusal{401, "Nobody is signed in with this token"};
            response.set_content((this->*answer)(*player, request), protobuf);
        } catch (Refusal const& refusal) {
            Refuse(response, refusal.Status, refusal.Reason);
        } catch (JsonError const& error) {
            Refuse(response, 400, error.what());
        } catch (std::exception const& error) {
            Refuse(response, 500, error.what());
        }
    };
}

std::string PurchaseService::Fetch(std::string const& player, Request const&) {
    tarv::iap::PurchasesResponse purchases;
    // The column numbers in the loop follow the order of this list, so the two must change
    // together.
    auto rows = data.Query({"SELECT id, product, payload, state, created, claimed, payment, price, currency, paid "
                            "FROM purchases WHERE player = @0 ORDER BY created;",
                            {player}});
    while (rows.Next()) {
        auto& record = *purchases.add_consumables();
        record.set_id(rows.Get<std::string>(0));
        record.set_store(tarv::iap::GOOGLE_PLAY_STORE);
        record.set_product_identifier(rows.Get<std::string>(1));
        record.set_custom_payload(rows.Get<std::string>(2));
        record.set_state(static_cast<tarv::iap::PurchaseState>(rows.Get<int>(3)));
        SetTime(*record.mutable_created_at(), rows.Get<std::int64_t>(4));
        record.set_claimed(rows.Get<bool>(5));
        record.set_transaction_id(rows.Get<std::string>(6));
        record.set_price(rows.Get<double>(7));
        record.set_currency(rows.Get<std::string>(8));
        if (record.currency() == "USD") record.set_usd_price(record.price());
        // The paid column stays 0 until NotePayment fills it, so a time of purchase is given only
        // for valid ones.
        if (record.state() == valid) SetTime(*record.mutable_purchased_at(), rows.Get<std::int64_t>(9));
    }
    return purchases.SerializeAsString();
}

std::string PurchaseService::Register(std::string const& player, Request const& request) {
    tarv::iap::PurchaseRegistrationRequest registration;
    if (!registration.ParseFromString(request.body) || registration.id().empty() ||
        registration.product_identifier().empty())
        throw Refusal{400, "A purchase needs an id and a product"};
    // No two of a player are equally new, so that client and service agree on the newest.
    auto const newest = data.Number({"SELECT MAX(created) FROM purchases WHERE player = @0;", {player}});
    // A repeated id is ignored and the first registration stays untouched. The time is pushed past
    // the newest one if need be: with 5000 as the newest and a clock at 4990, the new row gets
    // 5001.
    data.Execute({"INSERT OR IGNORE INTO purchases (id, player, product, payload, state, created) "
                  "VALUES (@0, @1, @2, @3, @4, @5);",
                  {registration.id(), player, registration.product_identifier(), registration.custom_payload(), pending,
                   std::max(NowInMilliseconds(), newest + 1)}});
    // Ids are unique across players. If the insert was ignored because somebody else holds this
    // id, this refuses with 404 instead of reporting success.
    OwnPurchaseId(player, registration.id());
    return {};
}

std::string PurchaseService::NotePayment(std::string const& player, Request const& request) {
    Json const payment = Json::Parse(request.body);
    std::string const transaction = payment["transaction"].AsText();
    if (payment["player"].AsText() != player) throw Refusal{403, "This is another player's payment"};
    if (transaction.empty()) throw Refusal{400, "A payment needs a transaction id"};
    // A transaction that is already noted counts as success and changes nothing. Without this, a
    // repeated call could mark a second pending purchase of the same product as paid.
    if (data.Number({"SELECT COUNT(*) FROM purchases WHERE payment = @0;", {transaction}}) > 0) return {};
    // The payment names a product and not a purchase, so the player's newest pending purchase of
    // that product takes it: of two created at 1000 and 2000, the one at 2000 becomes valid.
    data.Execute({"UPDATE purchases SET state = @0, payment = @1, price = @2, currency = @3, paid = @4 WHERE id = "
                  "(SELECT id FROM purchases WHERE player = @5 AND product = @6 AND state = @7 "
                  "ORDER BY created DESC LIMIT 1);",
                  {valid, transaction, FromJson<double>(payment["price"]), payment["currency"].AsText(),
                   NowInMilliseconds(), player, payment["product"].AsText(), pending}});
    return {};
}

std::string PurchaseService::Claim(std::string const& player, Request const& request) {
    // OwnPurchaseId runs before the statement and throws for a foreign or unknown id, so nothing
    // is written then. Claiming twice just sets the flag again.
    data.Execute({"UPDATE purchases SET claimed = 1 WHERE id = @0;", {OwnPurchaseId(player, request.matches[1])}});
    return {};
}

std::string PurchaseService::Cancel(std::string const& player, Request const& request) {
    // The condition on the state protects a paid purchase: cancelling it changes no row, yet the
    // call still succeeds.
    data.Execute({"UPDATE purchases SET state = @0 WHERE id = @1 AND state = @2 AND NOT claimed;",
                  {cancelled, OwnPurchaseId(player, request.matches[1]), pending}});
    return {};
}

// Hands the id back so that the check can stand right among a statement's values. An unknown id
// and another player's id get the same answer.
std::string PurchaseService::OwnPurchaseId(std::string const& player, std::string const& id) {
    if (data.Number({"SELECT COUNT(*) FROM purchases WHERE id = @0 AND player = @1;", {id, player}}) == 0)
        throw Refusal{404, "The player has no such purchase"};
    return id;
}

int PurchaseService::UnclaimedPayments() {
    // This is called from outside Handle, so it takes the lock itself.
    std::lock_guard lock(mutex);
    return static_cast<int>(data.Number({"SELECT COUNT(*) FROM purchases WHERE state = @0 AND NOT claimed;", {valid}}));
}
