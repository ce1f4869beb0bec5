// A device clock that stands still until the test moves it:
//
//     TestClock clock(DateTime::Utc(2023, 5, 1));
//     clock.Advance(24h);
#pragma once
#include "core/time/DeviceClock.h"

class TestClock {
public:
    explicit TestClock(DateTime start)
        : now(start) {
        DeviceClock::Replace([this] { return now; });
    }
    ~TestClock() { DeviceClock::Replace({}); }
    TestClock(TestClock const&) = delete;
    TestClock& operator=(TestClock const&) = delete;

    DateTime Now() const { return now; }
    void Set(DateTime time) { now = time; }
    void Advance(TimeSpan span) { now += span; }

private:
    DateTime now;
};
