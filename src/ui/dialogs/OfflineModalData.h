// Says that something needs a connection, and offers to try again.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"

#include <string>

struct OfflineModalData {
    std::string Source{}; // the feature that asked
    Callback OnComplete{};
};

namespace EventKeys {
inline constexpr EventKey<OfflineModalData> ShowOfflineModal{"ShowOfflineModal"};
}
