/*
 * Runs one waiting routine for each name. An entry in the map means that its time-out is pending;
 * it goes when the time is over or when it is called off.
 */
#include "core/scheduling/TimeoutHelper.h"

#include "core/Torvick.h"
#include "core/numbers/Numbers.h"

std::string TimeoutHelper::RegisterTimeout(float timeout, Callback onTimeout) {
    std::string const reference = NumberText(++lastReference);
    RegisterTimeout(reference, timeout, std::move(onTimeout));
    return reference;
}

void TimeoutHelper::RegisterTimeout(std::string const& reference, float timeout, Callback onTimeout) {
    // Without this the older routine would go on, fire too and erase the entry of the newer one.
    UnregisterTimeout(reference);
    // By then the name is free again, also for `onTimeout` itself.
    auto const fire = [this, reference, onTimeout = std::move(onTimeout)] {
        pendingTimeouts.erase(reference);
        onTimeout();
    };
    pendingTimeouts[reference] = StartRoutine(Torvick::Wait(timeout, fire));
}

void TimeoutHelper::UnregisterTimeout(std::string const& reference) {
    RoutineHandle const* const routine = pendingTimeouts.get_if(reference);
    if (!routine) return;
    // `routine` points into the map, so it is used before the entry is erased.
    StopRoutine(*routine);
    pendingTimeouts.erase(reference);
}
