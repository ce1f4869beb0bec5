// Brings the whole game into another language.
#pragma once
#include <string>

#include "engine/frame/Event.h"

namespace LanguageUpdater {

// Reads everything again, makes the language's questions ready, and tells `Changed`.
void SetLanguage(std::string const& langKey);

// What a change of language needs beyond new texts: whoever shows or sends something in the old one adds its step.
Event<std::string const&>& Changed();

}
