// Tells the player something outside the game's window, in the system's own way.
#pragma once
#include <functional>
#include <string>

namespace SystemNotice {
// False where there is no such way. It is shown in a moment, and nobody waits for it.
bool Show(std::string const& title, std::string const& text);

// What shows a notice from now on: a test, or a tool without a desktop. None means the system again.
void SetReceiver(std::function<bool(std::string const& title, std::string const& text)> receiver);
}
