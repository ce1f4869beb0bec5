// What the player owns, by name: items, boxes, experts, unread messages, points in events. Who compares them before
// and after an interruption sees what was lost or came twice.
#pragma once
#include <map>
#include <string>

using Possessions = std::map<std::string, std::string>;

namespace Belongings {
Possessions InMemory();
Possessions InFile();
}
