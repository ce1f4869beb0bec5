// Brings the whole game into another language.
#pragma once
#include <string>

namespace LanguageUpdater {

// Reads everything again, and makes the language's questions ready. No screen follows by itself: the game goes back to
// the lobby.
void SetLanguage(std::string const& langKey);

}
