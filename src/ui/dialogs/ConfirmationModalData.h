// What a message dialog says and does. Anybody may ask for one:
//
//     EventManager::Trigger(EventKeys::ShowConfirmationModal, {.Title = title, .Description = text, .OnOk = leave});
//     EventManager::Trigger(EventKeys::ShowConfirmationModal, ConfirmationModalData::Saying("event_ended"));
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"

#include <optional>
#include <string>

struct ConfirmationModalData {
    std::string Title{};
    std::string Description{};
    // After a close button or the back key.
    Callback OnCancel{};
    // Without it there is no OK button.
    Callback OnOk{};
    // None: "OK" in the player's language.
    std::optional<std::string> OkButtonText{};
    // An item whose icon is shown.
    std::string IconReference{};

    // What the texts "KEY.title" and "KEY.description" say. The callback runs whichever way the player closes it.
    static ConfirmationModalData Saying(std::string const& key, Callback onClosed = {});
};

namespace EventKeys {
inline constexpr EventKey<ConfirmationModalData> ShowConfirmationModal{"ShowConfirmationModal"};
}
