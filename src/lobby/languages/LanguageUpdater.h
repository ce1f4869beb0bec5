// Brings the whole game into another language.
#pragma once
#include <string>

namespace LanguageUpdater {

// Covers the screen, reads everything again, and ends in a new lobby.
void SetLanguage(std::string const& langKey);

// The part of it that needs no screen: texts, data and questions.
void ReloadIn(std::string const& langKey);

}
