// Nobody stays offline until he asks: once the network is back, the game signs in again behind whatever the player
// does.
#pragma once

namespace Reconnection {
void EverySecond();
}
