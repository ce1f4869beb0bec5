#pragma once
#include "core/Callback.h"
#include "core/time/DateTime.h"

#include <functional>
#include <string>

namespace View {

class SimpleClock;

// A clock whose time is up says so once.
void CountDown(SimpleClock& clock, DateTime end, Callback onTimeUp,
               std::function<std::string(TimeSpan)> formatter = {});

}
