/*
 * Keeps this device's player data in step with the inventory service by comparing two tokens: the
 * one this device holds and the one the server last named. SyncData fetches the server's token
 * first; if the two match, only revisions are asked for, otherwise a whole copy and then the
 * revisions. Copies go to the caller through callbacks and are not stored here, whereas revisions
 * gather in the shared SyncState until the caller takes them out. Uploads and deletions are
 * refused unless the tokens match, so a token must be set with Initialize and confirmed by the
 * server's answer before them.
 */
#include "data/sync/RemotePlayerDataManager.h"

#include "core/collections/JsonPayload.h"
#include "core/texts/Utf8.h"
#include "core/web/Address.h"
#include "core/web/ServiceConfig.h"
#include "core/web/WebController.h"
#include "engine/frame/RunState.h"
#include "engine/services/Log.h"

using namespace Tarv::Library::Web;

namespace RemotePlayerDataManager {
namespace {

constexpr char const* TOKEN_URL = "/inventory/inventory/token";
constexpr char const* QUERY_URL = "/inventory/inventory";
constexpr char const* REVISION_URL = "inventory/revisions";
constexpr char const* PUBLIC_URL = "/inventory/inventory/public";
constexpr char const* CREATE_NEW_TOKEN_QUERY_PARAMETER = "?create_new_token=";

struct SyncState {
    std::string inventoryToken;
    // While this is empty, TokenIsValid and AnotherDeviceHasTakenOver are both false: there is
    // nothing to compare with.
    std::string serverToken;
    std::string outdatedToken; // the server has said that it holds something newer
    OrderedMap<std::string, InventoryRevision> revisions;
    int revisionRequestsWithoutResponses = 0;
    // Counts departures, so that QueryRevision can tell an answer that an earlier player asked
    // for.
    int playersLeft = 0;
};
SyncState& Sync() { return RunState<SyncState>(); }

class PlayerDataApiClient : public Com::Tarv::ApiClient::ApiClient {
public:
    PlayerDataApiClient()
        : ApiClient(std::make_unique<ServiceConfig>("/inventory")) {}

    void DeleteItem(std::string const& inventoryToken, PlayerData::RowKeys const& itemsToDelete,
                    DeleteSuccess successCallback, DeleteFailure errorCallback) {
        // The service takes the same name several times, which no object can hold.
        HttpRequest request =
            Com::Tarv::ApiClient::RequestWithData("DELETE", "/inventory", Json::Object().Set("token", inventoryToken));
        // Each part begins with "&" because it continues a query that must already be in the
        // address. The encoding keeps a "&" inside a key from starting another parameter.
        for (auto const& key : itemsToDelete) request.Address += "&item_reference=" + Address::FormEncoded(key);
        // A body that is neither empty nor JSON counts as a failure, so errorCallback can also
        // receive a success status.
        Request(std::move(request), [=](HttpResponse const& response) {
            if (response.Succeeded() && JsonPayload::IsEmptyOrJson(response.Body.value_or("")))
                successCallback(response.Headers, response.Body.value_or(""));
            else
                errorCallback(response.Headers, response.Status, response.Error);
        });
    }
};

// Nothing for a failure, and for an answer that is no valid one: neither changes anything.
template <class T> std::optional<T> Answer(WebResponse const& response) {
    return response.Success ? JsonPayload::ParseAnswer<T>("inventory", response.ResponseText) : std::nullopt;
}

template <class T> void Ask(TarvRequestType type, std::string url, std::function<void(std::optional<T>)> done) {
    WebController::SendRequest(
        {.endpointUrl = std::move(url),
         .OnComplete = [done = std::move(done)](auto& response, auto&) { done(Answer<T>(response)); },
         .sendType = type});
}

// A copy replaces everything, so all of it must be sound. Only who has nothing yet can do without a list of records.
Copy Sound(Copy copy) {
    // IsNewUser is judged when the answer arrives, not when the request left.
    if (copy && !copy->Items && IsNewUser()) copy->Items.emplace();
    auto const namesItsRow = [](Json const& item) {
        return item.IsObject() && item["reference"].IsText() &&
               item["reference"].AsText().find(':') != std::string::npos;
    };
    // An empty list passes, but a single item whose reference is missing or has no colon spoils
    // the whole copy.
    if (copy && !copy->Token.empty() && copy->Items && std::ranges::all_of(*copy->Items, namesItsRow)) return copy;
    if (copy) Log::Error("The inventory service gave a copy that can't be used");
    return std::nullopt;
}

// When the server can't tell, this device's data counts as current; the server judges every upload anyway.
void HearServerToken(std::optional<std::string> const& token) {
    // With "t1" on this device, no answer makes the server's token "t1" too, and TokenIsValid
    // holds. The answer "t2" makes it false, and AnotherDeviceHasTakenOver true.
    Sync().serverToken = token.value_or(Sync().inventoryToken);
}

// One that can't be read keeps only its id, under which it is refused like any other that makes no sense.
InventoryRevision ReadRevision(Json const& issued) {
    try {
        return FromJson<InventoryRevision>(issued);
    } catch (JsonError const& error) {
        JsonPayload::LogUnreadableAnswer("inventory", error);
        return {.Id = issued.IsObject() && issued["id"].IsText() ? issued["id"].AsText() : ""};
    }
}

// One without an id could not be told from the next, and would be made again and again.
void Remember(std::vector<Json> const& issued) {
    // try_emplace keeps the revision already held under an id, so an answer that repeats it
    // changes nothing.
    for (auto const& each : issued)
        if (auto const revision = ReadRevision(each); !revision.Id.empty())
            Sync().revisions.try_emplace(revision.Id, revision);
}

bool CanBeSent(std::string const& key, Json::Member const& member) {
    // Nulls are left out without a warning; a text of exactly LONGEST_TEXT still goes.
    if (member.value.IsNull()) return false;
    if (!member.value.IsText() || Utf8::Length(member.value.AsText()) <= LONGEST_TEXT) return true;
    Log::Warning("\"" + member.name + "\" of " + key + " is too long for the server and stays on this device");
    return false;
}

Json ValidateInventoryUpdates(Json const& updates) {
    Json valid = Json::Object();
    for (auto const& [key, row] : updates.Members()) {
        Json members = Json::Object();
        for (auto const& member : row.Members())
            if (CanBeSent(key, member)) members.Set(member.name, member.value);
        // A row stays even when all its members fell out: {"a:1": {"name": null}} becomes {"a:1":
        // {}}.
        valid.Set(key, std::move(members));
    }
    return valid;
}

}

void Initialize(std::string const& token) { Sync().inventoryToken = token; }
std::string const& InventoryToken() { return Sync().inventoryToken; }
void SetInventoryTokenNull() {
    // The server's token may stay, since without an own token both checks that compare the two are
    // false anyway.
    Sync().inventoryToken.clear();
    Sync().revisions.clear(); // those were for the player who leaves
    ++Sync().playersLeft;
}
bool IsNewUser() { return Sync().inventoryToken.empty(); }
bool TokenIsValid() { return !Sync().inventoryToken.empty() && Sync().inventoryToken == Sync().serverToken; }
bool AnotherDeviceHasTakenOver() { return !IsNewUser() && !Sync().serverToken.empty() && !TokenIsValid(); }
void DistrustToken() { Sync().serverToken.clear(); }
// True from the moment QueryInventory finds the token outdated until Initialize sets a different
// one; a failed query doesn't end it.
bool AwaitsServersCopy() { return IsNewUser() || Sync().inventoryToken == Sync().outdatedToken; }
// This is the live map, so what a caller erases is gone here as well. An erased id is taken in
// anew if the server issues it again.
OrderedMap<std::string, InventoryRevision>& Revisions() { return Sync().revisions; }

void SyncData(std::function<void(Copy)> onComplete) {
    // The order matters: QueryInventory decides by the token heard here between a whole copy and
    // revisions alone.
    GetToken([onComplete] { QueryInventory(onComplete); });
}

void GetToken(Callback onTokenFetchComplete, bool createNew) {
    auto const hear = [onTokenFetchComplete](std::optional<InventoryTokenPayload> const& payload) {
        // A failed request passes nothing on, which makes a known player's own token count as
        // current. The callback runs either way and isn't told which it was.
        HearServerToken(payload ? payload->Token : std::nullopt);
        SafeInvoke(onTokenFetchComplete);
    };
    Ask<InventoryTokenPayload>(createNew ? TarvRequestType::POST : TarvRequestType::GET, TOKEN_URL, hear);
}

void QueryInventory(std::function<void(Copy)> onComplete, bool createNewToken) {
    // The caller gets no copy here, just as after a failed query, so an empty argument alone
    // doesn't mean failure.
    if (TokenIsValid()) return QueryRevision([onComplete] { SafeInvoke(onComplete, std::nullopt); });
    // Noted before the request leaves, so AwaitsServersCopy holds while the answer is pending and
    // also if none comes.
    Sync().outdatedToken = Sync().inventoryToken;
    std::string const url = std::string(QUERY_URL) + CREATE_NEW_TOKEN_QUERY_PARAMETER;
    Ask<QueryResponse>(TarvRequestType::GET, url + (createNewToken ? "True" : "False"), [=](Copy answer) {
        Copy const copy = Sound(std::move(answer));
        if (createNewToken) HearServerToken(copy ? std::optional(copy->Token) : std::nullopt);
        // Without a usable copy the revisions aren't asked for either.
        if (!copy) return void(SafeInvoke(onComplete, copy));
        QueryRevision([onComplete, copy] { SafeInvoke(onComplete, copy); });
    });
}

// Unlike QueryInventory this leaves the tokens and revisions as they are. The callback is called
// directly, so it must not be empty.
void PeekAtInventory(std::function<void(Copy)> onComplete) {
    Ask<QueryResponse>(TarvRequestType::GET, std::string(QUERY_URL) + CREATE_NEW_TOKEN_QUERY_PARAMETER + "False",
                       [=](Copy answer) { onComplete(Sound(std::move(answer))); });
}

void QueryRevision(Callback onComplete) {
    ++Sync().revisionRequestsWithoutResponses;
    auto const hear = [onComplete,
                       asked = Sync().playersLeft](std::optional<InventoryRevisionResponse> const& response) {
        // Counted down for failed and late answers too, and before onComplete, so that
        // RevisionsAreOnTheWay no longer includes this request when the callback asks. If
        // playersLeft was 3 at the request and is 4 now, the revisions are dropped but the
        // callback still runs.
        --Sync().revisionRequestsWithoutResponses;
        // A late answer may be meant for somebody who has left.
        if (response && asked == Sync().playersLeft) Remember(response->Revisions);
        SafeInvoke(onComplete);
    };
    Ask<InventoryRevisionResponse>(TarvRequestType::GET, REVISION_URL, hear);
}

bool RevisionsAreOnTheWay() { return Sync().revisionRequestsWithoutResponses > 0; }

void SendInventory(Json const& updates, std::function<void(bool)> onInventorySent,
                   std::vector<std::string> const& consumedRevisions) {
    if (!TokenIsValid()) return void(SafeInvoke(onInventorySent, false));
    // Nothing to send counts as sent, though only after the token check: with an invalid token
    // even an empty update reports false.
    if (updates.Size() == 0) return void(SafeInvoke(onInventorySent, true));
    Json body = Json::Object().Set("updates", ValidateInventoryUpdates(updates)).Set("token", Sync().inventoryToken);
    if (!consumedRevisions.empty()) body.Set("revision_ids", ToJson(consumedRevisions));
    WebController::SendRequest(
        {.endpointUrl = QUERY_URL,
         .OnComplete = [onInventorySent](auto& response, auto&) { SafeInvoke(onInventorySent, response.Success); },
         .m_parameters = std::move(body)});
}

void SendInventoryItemsToDelete(PlayerData::RowKeys const& toBeDeleted, DeleteSuccess onSuccess, DeleteFailure onFail) {
    auto& client = RunState<PlayerDataApiClient>();
    // This and the next case answer at once, before the function returns, and status 0 marks a
    // refusal that never reached the server.
    if (!TokenIsValid()) return onFail({}, 0, "Invalid inventory token");
    if (toBeDeleted.empty()) return onSuccess({}, "nothing to delete");
    client.DeleteItem(Sync().inventoryToken, toBeDeleted, std::move(onSuccess), std::move(onFail));
}

void GetPlayerStats(std::string const& userId, std::function<void(Copy)> onComplete, Callback onFailed) {
    auto const read = [=](WebResponse const& response, auto const&) {
        // onFailed is for failed requests only. An answer that came but can't be read reaches
        // onComplete as nothing, and a readable one isn't checked by Sound.
        if (!response.Success) return void(SafeInvoke(onFailed));
        SafeInvoke(onComplete, Answer<QueryResponse>(response));
    };
    WebController::SendRequest({.endpointUrl = PUBLIC_URL,
                                .OnComplete = read,
                                .sendType = TarvRequestType::GET,
                                .m_parameters = Json::Object().Set("userId", userId)});
}

}
