// A minimised game plays on, but nobody sees it, and no live event runs, since the server's time is unknown until the
// player is back. Whoever comes to the end of a wait and begins something there, begins it through this.
#pragma once
#include "core/Callback.h"

class Component;

// Also true without a network: whoever plays offline waits for nothing.
bool PlayerIsBack();

// At once while somebody plays, or else when he is back and the time is known, or no answer tells it for a few seconds.
void AfterReturn(Component& owner, Callback action);
