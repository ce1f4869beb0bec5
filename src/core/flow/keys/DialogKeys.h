// Dialogs and overlays that any screen may ask for.
#pragma once
#include "core/flow/EventKey.h"

#include <memory>
#include <string>
#include <vector>

struct ConfirmationModalData;
struct OfflineModalData;
struct PurchaseConfirmationModalData;

namespace EventKeys {

inline constexpr EventKey<ConfirmationModalData> ShowConfirmationModal{"ShowConfirmationModal"};
inline constexpr EventKey<OfflineModalData> ShowOfflineModal{"ShowOfflineModal"};
inline constexpr EventKey<> DismissPurchaseConfirmationModal{"DismissPurchaseConfirmationModal"};
inline constexpr EventKey<std::shared_ptr<PurchaseConfirmationModalData>> ShowPurchaseConfirmationModal{
    "ShowPurchaseConfirmationModal"};
inline constexpr EventKey<std::vector<std::string>> HideTopModalIfOfAMatchingType{"HideTopModalIfOfAMatchingType"};
inline constexpr EventKey<std::vector<std::string>> UnHideTopModalIfOfAMatchingType{"UnHideTopModalIfOfAMatchingType"};
inline constexpr EventKey<> ShowFullscreenOverlay{"ShowFullscreenOverlay"};
inline constexpr EventKey<> HideFullscreenOverlay{"HideFullscreenOverlay"};
}
