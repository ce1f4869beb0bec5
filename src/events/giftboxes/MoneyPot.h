// The free gift box that is ready every few hours.
#pragma once
#include "core/time/DateTime.h"

namespace Model::MoneyPot {

// Long ago for a new player, whose first box waits already.
DateTime ReadyTime();
void SetReadyTime(DateTime time);
// From one box to the next.
TimeSpan Interval();

// Older versions noted the last box instead of the next one.
DateTime DeprecatedLastClaimTime();

}
