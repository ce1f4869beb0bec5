// What the features do when the game starts and while it runs. Each is a table in Boot.cpp, which a feature joins by a
// row. The rows run in their order.
#pragma once
#include "core/Callback.h"

namespace Boot {

// Once, before the first screen. A failure here ends the start.
void StartServices();
// What the splash needs before anybody has signed in.
void LoadSplashData();
// After the first scene has got what it needs.
void FinishStart();

// For the ads; the game does not wait long for it.
void StartSlowServices(Callback done);
// Whenever a player's data has loaded.
void WelcomePlayer();
// From then on.
void EverySecond();

}
