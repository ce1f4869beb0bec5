// The latest moment that the game has seen on this device. Whoever stands before it has a slow clock, or had a fast
// one.
#pragma once
#include "core/time/DateTime.h"

namespace LatestTime {

// Now, as a rule.
DateTime Get();
void Note(DateTime now);

}
