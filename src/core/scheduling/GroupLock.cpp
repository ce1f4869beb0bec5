/*
 * Counts the unused keys in a state shared by the lock and its keys, and raises an event when the
 * count leaves zero and when it comes back.
 */
#include "core/scheduling/GroupLock.h"

Callback GroupLock::GetNewKey() {
    if (++state->missingKeys == 1) state->onLock.Raise();
    // Copies of a key are the same key.
    return [lock = state, unused = std::make_shared<bool>(true)] {
        if (!std::exchange(*unused, false)) return;
        // Keeps the state alive while the listeners run, even if one of them drops this key.
        auto const open = lock;
        if (--open->missingKeys == 0) open->onUnlock.Raise();
    };
}

std::vector<Callback> GroupLock::GetNewKeys(int numKeys) {
    std::vector<Callback> keys;
    for (int key = 0; key < numKeys; ++key) keys.push_back(GetNewKey());
    return keys;
}

void GroupLock::Kill() {
    state->onLock.Clear();
    state->onUnlock.Clear();
}
