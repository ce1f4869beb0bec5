// Repeats an action, such as asking for an ad, less and less often: 2, 4, 8 seconds apart and so on, up to a limit.
#pragma once
#include "core/Callback.h"
#include "core/time/DateTime.h"
#include "engine/frame/Waiting.h"
#include "engine/objects/Ref.h"

class Component;

namespace Utilities {

class ActionBackoff {
public:
    // A delayed run waits on `behaviour` and ends with it.
    ActionBackoff(Component& behaviour, Callback toDo, int exponentialSecondsBase = 2, double minBackoffTime = 0,
                  double maxBackoffTime = 60);
    ~ActionBackoff() { Reset(); }
    ActionBackoff(ActionBackoff const&) = delete;
    ActionBackoff& operator=(ActionBackoff const&) = delete;

    // True when the action ran now. Otherwise it runs as soon as it may; one run waits at most.
    bool Attempt();
    DateTime NextAttemptTime() const;
    // The next attempt runs at once.
    void Reset();

private:
    void Run();

    Ref<Component> behaviour;
    Callback toDo;
    int exponentialSecondsBase;
    double minBackoffTime;
    double maxBackoffTime;
    DateTime lastAttempt;
    int tries = 0;
    WaitHandle backoffedAction;
};
}
