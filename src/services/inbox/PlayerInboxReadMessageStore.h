// The last 49 popups that the player has closed. One whose mark never reached the service is not shown again, and none
// pays its gift twice.
#pragma once
#include <string>
#include <vector>

namespace Services::Inbox::PlayerInboxReadMessageStore {

inline constexpr int MAX_CAPACITY = 49;

void Load(bool force = false);
void Unload();

void MarkMessageRead(std::string const& messageId);
bool MessageHasBeenRead(std::string const& messageId);

// As it is stored: the place of the next one, and then those that were read.
std::vector<std::string> DebugPrintState();

}
