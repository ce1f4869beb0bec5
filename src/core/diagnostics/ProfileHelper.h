// Stopwatches for parts of the game, by name.
#pragma once
#include "core/BasicSingleton.h"
#include "core/collections/OrderedMap.h"

#include <chrono>

// Measures named stretches of work: BeginProfiling stores a start time under an id, and
// EndProfiling takes it out again and returns the time since. Different ids may overlap, but
// beginning an id that is running, or ending one that isn't, throws.
class ProfileHelper : public BasicSingleton<ProfileHelper> {
public:
    void BeginProfiling(std::string const& id) {
        if (!stopWatchesPerId.try_emplace(id, Clock::now()).second)
            throw InvalidOperation("Begin Profile requested for id=" + id + " which is already happening");
    }
    // Returns how long it took.
    std::chrono::nanoseconds EndProfiling(std::string const& id) {
        auto const started = stopWatchesPerId.find(id);
        if (started == stopWatchesPerId.end())
            throw InvalidOperation("End Profile requested for id=" + id + " which wasn't started");
        auto const duration = Clock::now() - started->second;
        // Frees the id for another round. The duration is worked out before this, since erasing
        // invalidates the iterator.
        stopWatchesPerId.erase(started);
        return duration;
    }

private:
    friend class BasicSingleton<ProfileHelper>;
    ProfileHelper() = default;

    using Clock = std::chrono::steady_clock;
    OrderedMap<std::string, Clock::time_point> stopWatchesPerId;
};
