// What the device says the time is. Players can turn its clock, so rules that matter ask QzoSystemTime instead, which
// stands on this one and knows the server's time. Tests put a clock of their own in its place.
#pragma once
#include "core/time/DateTime.h"

#include <functional>

namespace DeviceClock {

DateTime UtcNow();
DateTime Now();

// The same clock, as if nobody had turned it since the program started: time is measured by this one.
DateTime Steady();

// Without a function the real clock is read again. One that nobody turns needs no second function.
void Replace(std::function<DateTime()> utcNow, std::function<DateTime()> steady = {});
}
