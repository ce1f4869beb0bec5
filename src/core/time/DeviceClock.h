// What the device says the time is. Players can turn its clock, so rules that matter ask QzoSystemTime instead, which
// stands on this one and knows the server's time. Tests put a clock of their own in its place.
#pragma once
#include "core/time/DateTime.h"

#include <functional>

namespace DeviceClock {

DateTime UtcNow();
DateTime Now();

// Without a function the real clock is read again.
void Replace(std::function<DateTime()> utcNow);
}
