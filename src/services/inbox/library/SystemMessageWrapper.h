// When a message to many players appears, and in which order. A popup brings that along; whatever else the service
// sends comes last, under the trigger without a name.
#pragma once
#include "services/inbox/proto/user_system_message_response.pb.h"

#include <limits>

namespace Com::Tarv::Inbox::Wrappers {

struct SystemMessageWrapper {
    ::tarv::inbox::UserSystemMessageResponse SystemMessage;
    int CooldownPeriodSeconds = 0;
    std::vector<std::string> Triggers{""};
    int DisplayDelaySeconds = 0;
    int Priority = std::numeric_limits<int>::max();
};

namespace SystemMessageWrapperFactory {
// None for a popup that can't be read.
std::optional<SystemMessageWrapper> Create(::tarv::inbox::UserSystemMessageResponse const& message);
}

}
