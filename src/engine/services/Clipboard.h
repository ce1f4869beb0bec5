// The text that the player can paste into other programs.
#pragma once
#include <string>

namespace Clipboard {
// False where the system has no clipboard.
bool SetText(std::string const& text);
}
