/*
 * Tells the time from the system's clock, or from functions put in its place. `Now` rests on
 * `UtcNow`, and `Steady` adds the time since the device started to a start that is worked out
 * once.
 */
#include "core/time/DeviceClock.h"

namespace {

struct Clocks {
    std::function<DateTime()> utcNow;
    std::function<DateTime()> steady;
};
Clocks& Replacement() {
    static Clocks replacement;
    return replacement;
}

DateTime RealTime() {
    auto const sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return DateTime::Utc(1970, 1, 1) + std::chrono::duration_cast<TimeSpan>(sinceEpoch);
}

// Goes on while the device sleeps.
TimeSpan SinceDeviceStarted() {
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return std::chrono::duration_cast<TimeSpan>(std::chrono::seconds(time.tv_sec) +
                                                std::chrono::nanoseconds(time.tv_nsec));
}
}

DateTime DeviceClock::UtcNow() { return Replacement().utcNow ? Replacement().utcNow().ToUniversalTime() : RealTime(); }

DateTime DeviceClock::Steady() {
    // Fixed at the first call, even while a replacement is in use. Later turns of the clock don't
    // reach it.
    static DateTime const deviceStarted = RealTime() - SinceDeviceStarted();
    if (Replacement().steady) return Replacement().steady();
    // With only `utcNow` replaced, steady time follows that one.
    return Replacement().utcNow ? UtcNow() : deviceStarted + SinceDeviceStarted();
}

DateTime DeviceClock::Now() { return UtcNow().ToLocalTime(); }

void DeviceClock::Replace(std::function<DateTime()> utcNow, std::function<DateTime()> steady) {
    Replacement() = {std::move(utcNow), std::move(steady)};
}
