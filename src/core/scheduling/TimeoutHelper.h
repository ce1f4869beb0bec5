// Time-outs by name: what shall happen when an answer doesn't come in time, unless somebody calls it off.
#pragma once
#include "core/Callback.h"
#include "core/collections/OrderedMap.h"
#include "core/scheduling/SingletonBehaviour.h"
#include "engine/frame/Routine.h"

class TimeoutHelper : public SingletonBehaviour<TimeoutHelper> {
public:
    static void Initialize() { Instance(); }

    // In seconds of scaled time, the next frame at the earliest. Returns the name it was given: "1", "2" and so on.
    std::string RegisterTimeout(float timeout, Callback onTimeout);
    // Takes the place of one that waits under the same name.
    void RegisterTimeout(std::string const& reference, float timeout, Callback onTimeout);
    void UnregisterTimeout(std::string const& reference);
    bool TimeoutPending(std::string const& reference) const { return pendingTimeouts.contains(reference); }

private:
    OrderedMap<std::string, RoutineHandle> pendingTimeouts;
    int lastReference = 0;
};

namespace Com::Tarv::Utilities {
using ::TimeoutHelper;
}
