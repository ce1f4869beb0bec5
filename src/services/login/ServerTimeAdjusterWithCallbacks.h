// Sets the game's clock by the answers of the login service.
#pragma once
#include "core/time/TimeSpan.h"

namespace Com::Tarv::Pelm {

struct TarvAuthResponse;

namespace ServerTimeAdjusterWithCallbacks {

// The game hears of it when the clock had no server time before or jumps, or when that is forced.
void UpdateServerTime(TarvAuthResponse const& response, bool forceCallback);
void RemoveSystemTime();
// How far the last update moved the clock.
TimeSpan LastAdjustmentDelta();

}
}
