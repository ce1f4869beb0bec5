#pragma once
#include <string>

// Opens a page in the player's browser, and nothing for an empty address. One without a host ("/pages/{0}.html#help")
// comes from the game's own services, with the player's language in the place of {0}.
void OpenBrowserPage(std::string const& address);
