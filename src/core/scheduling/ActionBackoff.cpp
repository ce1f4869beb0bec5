/*
 * Spaces the runs of an action by a growing power of the base. Attempt either runs the action at
 * once or leaves a timed run waiting; both ways go through Run, which notes the time from which
 * the next spacing counts.
 */
#include "core/scheduling/ActionBackoff.h"

#include "core/time/QzoSystemTime.h"
#include "engine/objects/Component.h"

using Utilities::ActionBackoff;

ActionBackoff::ActionBackoff(Component& itsBehaviour, Callback action, int secondsBase, double minTime, double maxTime)
    : behaviour(itsBehaviour)
    , toDo(std::move(action))
    , exponentialSecondsBase(secondsBase)
    , minBackoffTime(minTime)
    , maxBackoffTime(maxTime) {}

DateTime ActionBackoff::NextAttemptTime() const {
    if (tries == 0) return lastAttempt;
    // With base 2 and limits 0 and 60, `tries` 3 gives 8 seconds, and 7 gives 128, which is cut to
    // 60.
    double const spacing = std::max(minBackoffTime, std::pow(exponentialSecondsBase, tries));
    return lastAttempt + SpanFromSeconds(std::min(spacing, maxBackoffTime));
}

bool ActionBackoff::Attempt() {
    if (backoffedAction) return false;
    // The server's time may have set the clock back since the last attempt.
    double const wait = std::min(TotalSeconds(NextAttemptTime() - QzoSystemTime::Now()), maxBackoffTime);
    auto const seconds = static_cast<float>(wait);
    // Counted before the run, so that a Reset from within the action isn't undone.
    ++tries;
    if (seconds <= 0) {
        Run();
        return true;
    }
    if (behaviour) backoffedAction = Waiting::After(*behaviour, seconds, [this] { Run(); });
    return false;
}

void ActionBackoff::Reset() {
    tries = 0;
    Waiting::Cancel(std::exchange(backoffedAction, {}));
}

void ActionBackoff::Run() {
    lastAttempt = QzoSystemTime::Now();
    // Cleared before the action, so that the action may itself call Attempt.
    backoffedAction = {};
    toDo();
}
