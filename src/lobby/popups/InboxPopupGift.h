// The gift behind a popup's button: "grant_item.hard_currency.5".
#pragma once
#include <string>
#include <string_view>

namespace InboxPopupGift {

// It lies in the mailbox once, whatever happens to the popup afterwards. False when there is none, or none any more.
bool Grant(std::string_view command, std::string const& msgId);

}
