/*
 * Starts a routine on the owner that keeps the action and runs it once the server's time is known
 * or more than 5 seconds have passed since the return.
 */
#include "core/scheduling/AfterReturn.h"

#include "core/time/QzoSystemTime.h"
#include "engine/Engine.h"
#include "engine/objects/Component.h"

static Routine WaitForPlayer(Callback action) {
    co_await Until(PlayerIsBack);
    action();
}

bool PlayerIsBack() {
    constexpr double patience = 5;
    return QzoSystemTime::HasServerTime() || Engine::SecondsSinceReturn() > patience;
}

void AfterReturn(Component& owner, Callback action) { owner.StartRoutine(WaitForPlayer(std::move(action))); }
