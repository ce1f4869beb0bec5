/*
 * Calls small step functions once per Update until they return false. The timers wrap a delay and
 * a callback in such a step and hand it to the controller constructed last; without one the step
 * is dropped and a line is logged.
 */
#include "core/scheduling/Subroutines.h"

#include "engine/frame/Guard.h"
#include "engine/frame/Time.h"
#include "engine/services/Log.h"

using namespace Tarv::Core;

namespace {

// Not owned. When this controller goes, none takes its place until another is constructed, even if
// older ones still exist.
TarvSubroutineController* newest = nullptr;

void CallAfter(TarvDelay delay, Callback callback) {
    TarvSubroutineController::StartRoutine([delay, callback = std::move(callback)]() mutable {
        if (delay.Run()) return true;
        callback();
        return false;
    });
}
}

TarvSubroutineController::TarvSubroutineController() { newest = this; }

TarvSubroutineController::~TarvSubroutineController() {
    if (newest == this) newest = nullptr;
}

TarvSubroutineController* TarvSubroutineController::Get() { return newest; }

void TarvSubroutineController::Start(TarvSubroutine routine) {
    activeSubroutines.push_back(std::make_shared<TarvSubroutine>(std::move(routine)));
}

void TarvSubroutineController::StartRoutine(TarvSubroutine routine) {
    if (newest)
        newest->Start(std::move(routine));
    else
        Log::Info("Error TarvSub not available!");
}

void TarvSubroutineController::Update(float) {
    // Goes backwards, so that removing a finished routine doesn't shift those still to come, and
    // one started during a step waits for the next Update.
    for (std::size_t i = activeSubroutines.size(); i-- > 0;) {
        // A step may clean up the whole list.
        if (i >= activeSubroutines.size()) continue;
        // A copy of the pointer, so that the routine outlives its own step if that step calls
        // Cleanup.
        auto const routine = activeSubroutines[i];
        bool goesOn = false;
        Guard("a subroutine", [&] { goesOn = *routine && (*routine)(); });
        if (!goesOn) std::erase(activeSubroutines, routine);
    }
}

void TarvSubroutineController::Cleanup() {
    activeSubroutines.clear();
    TarvController::Cleanup();
}

TarvDelay::TarvDelay(float seconds, bool realTime)
    : secondsLeft(seconds)
    , isRealTime(realTime) {}

bool TarvDelay::Run() {
    if (isRealTime) {
        // The clock starts at the first step, not when the delay is made.
        if (deadline < 0) deadline = Time::RealNow() + static_cast<double>(secondsLeft);
        return Time::RealNow() < deadline;
    }
    // Tested before the time is taken off: 1 second at 0.5 a step gives true twice and false on
    // the third step.
    if (secondsLeft <= 0) return false;
    secondsLeft -= Time::Delta();
    return true;
}

void TarvTimer::SetTimeout(float waitTime, Callback callback) {
    CallAfter(TarvDelay(waitTime, false), std::move(callback));
}

void TarvTimer::SetRealTimeTimeout(float waitTime, Callback callback) {
    CallAfter(TarvDelay(waitTime, true), std::move(callback));
}

void TarvTimer::InvokeRepeating(float waitTime, Callback callback) { SetTimeout(waitTime, std::move(callback)); }
