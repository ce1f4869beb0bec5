// Talks to the inventory service, which keeps a copy of every player's data. A token names the version that this device
// holds; only the device with the newest one may upload. When to talk, and what to do with the answers, is for
// RemoteDataUpdater to say.
#pragma once
#include "core/Callback.h"
#include "core/collections/OrderedMap.h"
#include "data/local/PlayerData.h"
#include "data/sync/InventoryRecords.h"
#include "engine/services/Http.h"

namespace RemotePlayerDataManager {

// The token of this device's data as it was stored under this key, empty for a new player.
inline constexpr char const* INVENTORY_TOKEN = "inventory_token";
// Whose records stand on this device.
inline constexpr char const* INVENTORY_OWNER = "inventory_owner";
void Initialize(std::string const& token);
std::string const& InventoryToken();
void SetInventoryTokenNull();
bool IsNewUser();
// This device holds the newest version, as far as the server has said.
bool TokenIsValid();
// The server has given the player's data to another device since.
bool AnotherDeviceHasTakenOver();
// What this device holds is not what its token names.
void DistrustToken();
// The server's copy has not arrived, and will replace whatever this device holds.
bool AwaitsServersCopy();

// At the sign-in: hears the server's copy when it is newer than this device's, and nothing otherwise.
using Copy = std::optional<QueryResponse>;
void SyncData(std::function<void(Copy)> onComplete);
// Its two steps: which version the server has, and the copy itself, when that is another one. Every copy gets a new
// token, which shuts out the devices before. It becomes this device's by `Initialize`, once the copy is stored.
void GetToken(Callback onTokenFetchComplete, bool createNew = false);
void QueryInventory(std::function<void(Copy)> onComplete, bool createNewToken = true);
// The server's copy whatever the tokens say, and without a new one.
void PeekAtInventory(std::function<void(Copy)> onComplete);

// Changes that the server wants made and that nobody has taken out yet, by id.
OrderedMap<std::string, InventoryRevision>& Revisions();
void QueryRevision(Callback onComplete);
bool RevisionsAreOnTheWay();

// In characters.
inline constexpr int LONGEST_TEXT = 100;
// The rows by key. Longer texts stay behind: the service doesn't take them. Without rows no request goes out, which
// counts as a success.
void SendInventory(Json const& updates, std::function<void(bool)> onInventorySent,
                   std::vector<std::string> const& consumedRevisions = {});

using DeleteSuccess = std::function<void(HttpHeaders const& headers, std::string const& text)>;
using DeleteFailure = std::function<void(HttpHeaders const& headers, long statusCode, std::string const& text)>;
void SendInventoryItemsToDelete(PlayerData::RowKeys const& toBeDeleted, DeleteSuccess onSuccess, DeleteFailure onFail);

// What another player shows in public; nothing when the answer can't be read.
void GetPlayerStats(std::string const& userId, std::function<void(Copy)> onComplete, Callback onFailed);

}
