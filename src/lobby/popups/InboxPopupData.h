// What a popup of the inbox tells the lobby, which carries it out.
#pragma once
#include "core/flow/EventKey.h"

#include <string>
#include <vector>

// The button has a command: "go_to_panel.Gacha", "grant_item.hard_currency.5".
struct ActionInvokeData {
    std::string Action;
    std::string MsgId;
};

struct WebLinkInvokeData {
    std::string Link;
    std::string MsgId;
};

struct DismissInvokeData {
    std::string MsgId;
    std::vector<std::string> MsgTriggers;
    bool LogButtonClick = false; // nothing else was logged for this tap
};

namespace EventKeys {
inline constexpr EventKey<ActionInvokeData> InboxPopupMessageActionInvoked{"InboxPopupMessageActionInvoked"};
inline constexpr EventKey<WebLinkInvokeData> InboxPopupMessageWebLinkInvoked{"InboxPopupMessageWebLinkInvoked"};
inline constexpr EventKey<DismissInvokeData> InboxPopupMessageDismissed{"InboxPopupMessageDismissed"};
}
