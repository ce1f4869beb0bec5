// A length of time in ticks of 100 nanoseconds. It is a duration of the standard library, so that rules read as they
// are said: `if (TimeTools::TimeUntil(end) < 5min)`. Write `TimeSpan span{};` for an empty one.
#pragma once
#include "core/numbers/Numbers.h"

#include <chrono>

using TimeSpan = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
using namespace std::chrono_literals;

constexpr double TotalSeconds(TimeSpan span) { return static_cast<double>(span.count()) / 1e7; }
constexpr double TotalMinutes(TimeSpan span) { return TotalSeconds(span) / 60; }
constexpr double TotalHours(TimeSpan span) { return TotalSeconds(span) / 3600; }
constexpr double TotalDays(TimeSpan span) { return TotalSeconds(span) / 86400; }

// To the nearest tick; a count too large for a span stops at its ends.
inline TimeSpan SpanFromSeconds(double seconds) {
    return TimeSpan(ToInteger<std::int64_t>(RoundHalfToEven(seconds * 1e7)));
}
inline TimeSpan SpanFromHours(double hours) { return SpanFromSeconds(hours * 3600); }

namespace NumericExtensions {

constexpr TimeSpan TimeSpanFromMinutes(int minutes) { return std::chrono::minutes(minutes); }
}

// "-1.02:03:04.5000000": days and fraction only where there are any.
std::string SpanText(TimeSpan span);
