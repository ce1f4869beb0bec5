/*
 * Keeps each player's records, pending revisions and upload token in SQLite and serves them over
 * HTTP. Every route runs through Handle, which takes the mutex, opens a transaction and finds the
 * player before the chosen method runs. Uploads and deletions need the current token, and a device
 * that asks for a new one makes the old one useless. The public methods lock for themselves; the
 * private ones count on Handle's lock, since a thread must not lock a std::mutex twice.
 */
#include "backend/inventory/InventoryService.h"

#include "backend/Refusal.h"
#include "engine/services/Crypto.h"
#include "engine/services/Guid.h"

namespace {

// What other players may see in a profile.
bool IsPublic(std::string_view key) {
    // These are beginnings of keys, even those without a colon at the end: "player_item:xp" also
    // admits a longer key that starts with it.
    static constexpr std::string_view shown[]{"player_stats:",
                                              "player_expert:",
                                              "player_achievement:",
                                              "pvp_data:",
                                              "player_item:xp",
                                              "user_data:level",
                                              "unlocked_features:equipped_items"};
    return std::ranges::any_of(shown, [&](auto start) { return key.starts_with(start); });
}

// What somebody has paid, and what is expected of him, stands among his statistics.
Json WithoutSpending(Json record) {
    // The record came by value, so only the copy that goes out loses these members, not the stored
    // one.
    for (char const* member :
         {"total_spent", "largest_purchase", "user_value", "purchases_count", "last_purchase_time_string",
          "predicted_lto", "predicted_segment", "predicted_segment_2"})
        record.Remove(member);
    return record;
}

// Only this is stored, so that the file gives no token away.
std::string TokenDigest(std::string const& accessToken) { return Crypto::Hex(Crypto::Sha256(accessToken)); }

}

InventoryService::InventoryService(std::filesystem::path const& file, PlayerOf playerOf)
    : signedIn(std::move(playerOf))
    , data(file) {
    // The primary keys are what lets INSERT OR REPLACE overwrite a row instead of adding a second
    // one. The number in revisions keeps the order in which they were issued.
    data.Execute("CREATE TABLE IF NOT EXISTS accounts (access TEXT PRIMARY KEY NOT NULL, user TEXT NOT NULL);"
                 "CREATE TABLE IF NOT EXISTS tokens (user TEXT PRIMARY KEY NOT NULL, token TEXT NOT NULL);"
                 "CREATE TABLE IF NOT EXISTS items (user TEXT NOT NULL, key TEXT NOT NULL, json TEXT NOT NULL, "
                 "PRIMARY KEY (user, key));"
                 "CREATE TABLE IF NOT EXISTS revisions (number INTEGER PRIMARY KEY, user TEXT NOT NULL, "
                 "id TEXT NOT NULL, json TEXT NOT NULL);");
}

void InventoryService::Serve(httplib::Server& server) {
    server.Get("/inventory/inventory/token", Handle(&InventoryService::GetToken));
    server.Post("/inventory/inventory/token", Handle(&InventoryService::NewToken));
    server.Get("/inventory/inventory/public", Handle(&InventoryService::GetPublicRecords));
    server.Get("/inventory/inventory", Handle(&InventoryService::GetInventory));
    server.Post("/inventory/inventory", Handle(&InventoryService::StoreUpdates));
    server.Get("/inventory/revisions", Handle(&InventoryService::GetRevisions));
    server.Delete("/inventory/inventory", Handle(&InventoryService::DeleteItems));
}

// Every request is one transaction, and belongs to the player whose access token it shows.
httplib::Server::Handler InventoryService::Handle(Answer answer) {
    return [this, answer](Request const& request, Response& response) {
        std::lock_guard lock(mutex);
        AnswerInTransaction(data, response, [&] {
            // From here on the callbacks run with the mutex held: signedIn, OwnsAccount and
            // RecordsOfStranger. None of them may call Record, Issue or another locking method of
            // this service.
            auto const user = UserOf(request);
            if (!user) throw Refusal{401, "Nobody is signed in with this token"};
            return (this->*answer)(*user, request);
        });
    };
}

void InventoryService::AddAccount(std::string const& accessToken, std::string const& userId) {
    std::lock_guard lock(mutex);
    // An access token belongs to one user, and adding it again moves it to the new one. A user may
    // have several.
    data.Execute(
        {"INSERT OR REPLACE INTO accounts (access, user) VALUES (@0, @1);", {TokenDigest(accessToken), userId}});
}

void InventoryService::Forget(std::string const& userId) {
    std::lock_guard lock(mutex);
    for (auto const* table : {"tokens", "items", "revisions"})
        data.Execute({std::string("DELETE FROM ") + table + " WHERE user = @0;", {userId}});
}

std::string InventoryService::Issue(std::string const& userId, Json revision) {
    std::lock_guard lock(mutex);
    std::string const id = Guid::New();
    // Overwrites an id that the caller has set, because StoreUpdates finds the revision by this
    // one.
    revision.Set("id", id);
    data.Execute({"INSERT INTO revisions (user, id, json) VALUES (@0, @1, @2);", {userId, id, revision.Write()}});
    return id;
}

Json InventoryService::Record(std::string const& userId, std::string const& key) {
    std::lock_guard lock(mutex);
    auto rows = data.Query({"SELECT json FROM items WHERE user = @0 AND key = @1;", {userId, key}});
    return rows.Next() ? Json::Parse(rows.Get<std::string>(0)) : Json();
}

Json InventoryService::GetToken(std::string const& userId, Request const&) {
    return Json::Object().Set("token", TokenOf(userId));
}

Json InventoryService::NewToken(std::string const& userId, Request const&) {
    return Json::Object().Set("token", RenewToken(userId));
}

Json InventoryService::GetInventory(std::string const& userId, Request const& request) {
    bool const renew = request.get_param_value("create_new_token") == "True";
    // Say a phone holds token A, and a tablet asks with create_new_token=True: the tablet gets B,
    // and the phone's next upload with A ends in 409. Without the parameter the token stays as it
    // is, empty if none was ever made.
    auto const token = renew ? RenewToken(userId) : TokenOf(userId);
    return Json::Object().Set("token", token).Set("items", Items(userId));
}

Json InventoryService::GetRevisions(std::string const& userId, Request const&) {
    Json revisions = Json::Array();
    auto rows = data.Query({"SELECT json FROM revisions WHERE user = @0 ORDER BY number;", {userId}});
    while (rows.Next()) revisions.Add(Json::Parse(rows.Get<std::string>(0)));
    // Reading uses nothing up: the same revisions come again until an upload names their ids. Nor
    // does it renew the token, so no other device loses its right to upload.
    return Json::Object().Set("token", TokenOf(userId)).Set("revisions", revisions);
}

Json InventoryService::GetPublicRecords(std::string const& userId, Request const& request) {
    Json shown = Json::Array();
    std::string const other = request.get_param_value("userId");
    // Without the callback nobody counts as the owner, and a player's own spending is left out
    // too.
    bool const own = OwnsAccount && OwnsAccount(userId, other);
    Json const items = Items(other);
    for (auto const& item : items.Items())
        if (IsPublic(item["reference"].AsText())) shown.Add(own ? item : WithoutSpending(item));
    // Asks for stored items, not shown ones: an account with private records only gives an empty
    // list and is not taken for a stranger.
    if (items.Size() == 0 && RecordsOfStranger)
        for (Json& record : RecordsOfStranger(other)) shown.Add(std::move(record));
    return Json::Object().Set("items", shown);
}

Json InventoryService::StoreUpdates(std::string const& userId, Request const& request) {
    Json const upload = Json::Parse(request.body);
    // Stands before the first write, so that a device with old data changes nothing.
    RequireToken(userId, upload["token"].AsText());
    for (auto const& [key, content] : upload["updates"].Members()) {
        // The records before a bad one are already written when this throws; taking them back is
        // left to the transaction around the request.
        if (!content.IsObject() || key.find(':') == key.npos) throw Refusal{400, "\"" + key + "\" is no record"};
        // Replaces the whole record and merges nothing. Records that the upload does not name stay
        // as they are.
        data.Execute(
            {"INSERT OR REPLACE INTO items (user, key, json) VALUES (@0, @1, @2);", {userId, key, content.Write()}});
    }
    // Revisions go in the same transaction as the records that came with them. Apart, a failure
    // between the two could offer a grant again that the records already contain. The user in the
    // condition keeps a player from consuming another's revisions.
    if (auto const* consumed = upload.Find("revision_ids"))
        for (auto const& id : consumed->Items())
            data.Execute({"DELETE FROM revisions WHERE user = @0 AND id = @1;", {userId, id.AsText()}});
    return Json::Object();
}

Json InventoryService::DeleteItems(std::string const& userId, Request const& request) {
    RequireToken(userId, request.get_param_value("token"));
    // The parameter may come several times, once for each record. A reference that matches nothing
    // deletes nothing and is no error.
    for (std::size_t i = 0; i < request.get_param_value_count("item_reference"); ++i)
        data.Execute({"DELETE FROM items WHERE user = @0 AND key = @1;",
                      {userId, request.get_param_value("item_reference", i)}});
    return Json::Object();
}

std::optional<std::string> InventoryService::UserOf(Request const& request) {
    // The callback goes first; the accounts added by hand are asked only when it names nobody.
    if (auto const player = signedIn ? signedIn(request) : std::nullopt) return player;
    constexpr std::string_view scheme = "Bearer ";
    auto const header = request.get_header_value("Authorization");
    if (!header.starts_with(scheme)) return std::nullopt;
    // The table holds digests, so the token shown is digested the same way before it is looked up.
    auto rows =
        data.Query({"SELECT user FROM accounts WHERE access = @0;", {TokenDigest(header.substr(scheme.size()))}});
    return rows.Next() ? std::optional(rows.Get<std::string>(0)) : std::nullopt;
}

std::string InventoryService::TokenOf(std::string const& userId) {
    auto rows = data.Query({"SELECT token FROM tokens WHERE user = @0;", {userId}});
    return rows.Next() ? rows.Get<std::string>(0) : "";
}

std::string InventoryService::RenewToken(std::string const& userId) {
    std::string const token = Guid::New();
    data.Execute({"INSERT OR REPLACE INTO tokens (user, token) VALUES (@0, @1);", {userId, token}});
    return token;
}

void InventoryService::RequireToken(std::string const& userId, std::string const& token) {
    // TokenOf gives an empty text for a player who has no token yet. Without this check an empty
    // token would equal it and be let through.
    if (token.empty()) throw Refusal{409, "This device has not fetched the player's data yet"};
    if (token != TokenOf(userId))
        throw Refusal{409, "The player's data has moved on to another device", {{"Tarv-Device-Mutex", "VIOLATION"}}};
}

Json InventoryService::Items(std::string const& userId) {
    Json items = Json::Array();
    auto rows = data.Query({"SELECT key, json FROM items WHERE user = @0;", {userId}});
    while (rows.Next()) {
        Json item = Json::Parse(rows.Get<std::string>(1));
        // The key column decides, even if the stored JSON has a "reference" of its own; IsPublic
        // judges by this value.
        item.Set("reference", rows.Get<std::string>(0));
        items.Add(std::move(item));
    }
    return items;
}
