/*
 * Reads the display rules out of a popup message and keeps the defaults for other kinds.
 */
#include "services/inbox/library/SystemMessageWrapper.h"

#include "services/inbox/proto/popup_message.pb.h"

namespace Com::Tarv::Inbox::Wrappers::SystemMessageWrapperFactory {

std::optional<SystemMessageWrapper> Create(::tarv::inbox::UserSystemMessageResponse const& message) {
    SystemMessageWrapper wrapper{message};
    ::tarv::inbox::PopupMessage popup;
    // The type address of a packed message ends with the full name of its type.
    if (!message.body().type_url().ends_with(popup.GetDescriptor()->full_name())) return wrapper;
    if (!message.body().UnpackTo(&popup)) return std::nullopt;
    // A popup without triggers keeps the default one, the empty name.
    if (!popup.triggers().empty()) wrapper.Triggers.assign(popup.triggers().begin(), popup.triggers().end());
    wrapper.Priority = popup.priority();
    wrapper.DisplayDelaySeconds = popup.display_delay_seconds();
    wrapper.CooldownPeriodSeconds = popup.cooldown_period_seconds();
    return wrapper;
}

}
