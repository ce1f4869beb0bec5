#include "core/time/DeviceClock.h"

namespace {

std::function<DateTime()>& Replacement() {
    static std::function<DateTime()> replacement;
    return replacement;
}
}

DateTime DeviceClock::UtcNow() {
    if (auto const& replacement = Replacement()) return replacement().ToUniversalTime();
    auto const sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return DateTime::Utc(1970, 1, 1) + std::chrono::duration_cast<TimeSpan>(sinceEpoch);
}

DateTime DeviceClock::Now() { return UtcNow().ToLocalTime(); }

void DeviceClock::Replace(std::function<DateTime()> utcNow) { Replacement() = std::move(utcNow); }
