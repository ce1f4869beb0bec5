// Calls up the screens to which no short way of taps leads, for `drive`'s command `show`: what happens once in a
// player's life, by rare chance, or only with a service that a desktop lacks. Each is given what the game would give
// it.
#pragma once
#include <string_view>

class Driver;

namespace Showcase {
// In the lobby. Throws a DriveFailure that lists the names if it does not know this one.
void Show(Driver& game, std::string_view name);
}
