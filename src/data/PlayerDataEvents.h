// What happens to the player's data behind the scenes and is worth counting. The analytics fill these in; until then
// nobody listens.
#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

namespace RemotePlayerDataManager {
struct InventoryRevision;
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
inline std::function<void(std::string const& event, std::optional<bool> success)> Synchronisation = [](auto&&...) {};

}
