/*
 * Calls OnTick at a fixed interval with the time that a given function returns. Initialize stores
 * the functions and leaves the clock stopped, so StartTicking comes after it.
 */
#include "ui/progress/SimpleClockMechanism.h"

#include "engine/assets/Registered.h"

template <> struct Describe<SimpleClockMechanism> {
    static constexpr std::string_view name = "SimpleClockMechanism";
    static constexpr FieldList<> fields{};
};
template struct Registered<SimpleClockMechanism>;

void SimpleClockMechanism::Initialize(std::function<TimeSpan()> timeRemaining, std::function<bool()> shouldStop) {
    ticking = false;
    getTimeRemaining = std::move(timeRemaining);
    shouldStopTicking = std::move(shouldStop);
}

void SimpleClockMechanism::StartTicking() {
    if (Destroyed()) return;
    // Ends an earlier run, so that a second start doesn't tick twice.
    StopTicking();
    ticks = Waiting::Every(
        *this, UPDATE_INTERVAL, [this] { Tick(); }, true);
    ticking = true;
}

void SimpleClockMechanism::StopTicking() {
    Waiting::Cancel(std::exchange(ticks, {}));
    ticking = false;
}

// Both functions run as copies: when the time is up they often set the clock anew.
void SimpleClockMechanism::Tick() {
    // Asked before the time is, so the tick that stops the clock doesn't reach OnTick.
    if (auto const shouldStop = shouldStopTicking; shouldStop && shouldStop()) return StopTicking();
    if (auto const timeRemaining = getTimeRemaining) OnTick(std::max(timeRemaining(), TimeSpan::zero()));
}
