// How the help dialog opens: `EventManager::Trigger(EventKeys::ContactSupport, std::make_shared<SupportModalData>())`.
#pragma once
#include "core/flow/EventKey.h"
#include "lobby/support/SupportPlatformHelper.h"

#include <optional>

struct SupportModalData {
    // The form at once, without the first page.
    bool OpenContactUsSection = false;
    Callback OnClose{};
    std::optional<Utilities::SupportPlatformHelper::HelpCategories> DefaultCategory{};
};

namespace EventKeys {
inline constexpr EventKey<std::shared_ptr<SupportModalData>> ContactSupport{"ContactSupport"};
}
