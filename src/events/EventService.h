// Which live events run. The events fill this in; until then none is known.
#pragma once
#include <functional>
#include <string>

namespace EventService {

// Whether the most recent event that collects this item is active.
inline std::function<bool(std::string const& pointItem)> IsCollecting = [](std::string const&) { return false; };

}
