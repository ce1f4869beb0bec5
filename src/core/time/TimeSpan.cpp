/*
 * Writes a span as text, from its size without the sign.
 */
#include "core/time/TimeSpan.h"

std::string SpanText(TimeSpan span) {
    // Unsigned, since the longest negative span has no positive twin.
    auto const count = static_cast<std::uint64_t>(span.count());
    // Unsigned numbers wrap around: -5 is held as 2^64 - 5, and 0 minus that is 5 again.
    std::uint64_t const ticks = span.count() < 0 ? 0 - count : count;
    std::uint64_t const seconds = ticks / 10'000'000, fraction = ticks % 10'000'000, days = seconds / 86400;

    auto const padded = [](std::uint64_t value, std::size_t width) { return WithZeros(NumberText(value), width); };
    std::string text = span.count() < 0 ? "-" : "";
    // Whole days stand apart, so the hours below stay under 24: 26 hours give "1.02:00:00".
    if (days) text += NumberText(days) + ".";
    text += padded(seconds / 3600 % 24, 2) + ":" + padded(seconds / 60 % 60, 2) + ":" + padded(seconds % 60, 2);
    if (fraction) text += "." + padded(fraction, 7);
    return text;
}
