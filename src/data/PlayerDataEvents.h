// What happens to the player's data behind the scenes and is worth counting. The analytics fill these in; until then
// nobody listens.
#pragma once
#include <functional>
#include <string>

namespace PlayerDataEvents {

// A stored record that could not be read as it stood: what was wrong, and whether a repair helped.
inline std::function<void(std::string const& reference, std::string const& issue, bool gotFixed)>
    FailedPlayerDataDeserialization = [](auto&&...) {};

}
