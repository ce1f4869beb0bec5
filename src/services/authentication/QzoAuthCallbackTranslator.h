// What the login library reports becomes events on the game's bus.
#pragma once

namespace QzoAuthCallbackTranslator {
void RegisterCallbacks();
}
