// Switches all touch input off for as long as anybody has a reason. A reason counts once, however often it is given.
#pragma once
#include <string>

namespace UIInput {
void Disable(std::string const& reason);
void Enable(std::string const& reason);
bool IsEnabled();
bool HasReasons();
// Whatever the reasons say.
void SetEnabled(bool enable);
}
