// What happens to the player's data behind the scenes and is worth counting. The analytics fill these in; until then
// nobody listens.
#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace RemotePlayerDataManager {
struct InventoryRevision;
}

namespace Com::Tarv::Trebbit {
struct ABAssignment;
}

struct TransactionData;

namespace PlayerDataEvents {

// An item came or went: by how much, how many there were before, and why.
inline std::function<void(std::string const& itemReference, std::int64_t change, std::int64_t quantityBefore,
                          TransactionData const&)>
    Transaction = [](auto&&...) {};

// A stored record that could not be read as it stood: what was wrong, and whether a repair helped.
inline std::function<void(std::string const& reference, std::string const& issue, bool gotFixed)>
    FailedPlayerDataDeserialization = [](auto&&...) {};

// A change that the server asked for was made, or what was wrong with it.
inline std::function<void(RemotePlayerDataManager::InventoryRevision const&, std::string const& error)>
    InventoryAdjustment = [](auto&&...) {};

// "remote_data_send", "remote_data_send_response" with how it went, and "remote_data_apply".
inline std::function<void(std::string const& event, std::string const& inventoryToken, std::optional<bool> success)>
    Synchronisation = [](auto&&...) {};

// The download of reference data begins, or has ended.
inline std::function<void(bool ended)> RefDataDownload = [](auto&&...) {};

// The player has joined or left groups of tests.
using ABAssignments = std::vector<Com::Tarv::Trebbit::ABAssignment>;
inline std::function<void(ABAssignments const& now, ABAssignments const& before)> AbTestChanges = [](auto&&...) {};

}
