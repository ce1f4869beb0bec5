// Leaves the game for a page on the web.
#pragma once
#include <functional>
#include <string>

namespace Browser {
// False when the address is neither http nor https, or when there is no browser.
bool Open(std::string const& address);

// What opens a page from now on: a test, or a device without a browser. None means the system's browser again.
void SetOpener(std::function<bool(std::string const& address)> opener);
}
