// Dialogs and overlays that any screen may ask for.
#pragma once
#include "core/flow/EventKey.h"

#include <memory>
#include <string>
#include <vector>

namespace EventKeys {

// Takes a list, so one request can cover several modal types.
inline constexpr EventKey<std::vector<std::string>> HideTopModalIfOfAMatchingType{"HideTopModalIfOfAMatchingType"};
// Its payload type equals that of the hiding key, so the same list can serve for both.
inline constexpr EventKey<std::vector<std::string>> UnHideTopModalIfOfAMatchingType{"UnHideTopModalIfOfAMatchingType"};
inline constexpr EventKey<> ShowFullscreenOverlay{"ShowFullscreenOverlay"};
inline constexpr EventKey<> HideFullscreenOverlay{"HideFullscreenOverlay"};
}
