// Joins several things that end on their own: every key goes to one of them, and when the last key has been used the
// lock opens.
//
//     GroupLock lock([this] { ShowTotal(); });
//     FlyCoins(lock.GetNewKey());
//     FlyGems(lock.GetNewKey());
//
// The lock may be a local; its keys keep it. A key works once.
#pragma once
#include "core/Callback.h"
#include "engine/frame/Event.h"

#include <memory>
#include <vector>

class GroupLock {
public:
    GroupLock() = default;
    explicit GroupLock(Callback onUnlock) { OnUnlock().AddForGood(std::move(onUnlock)); }

    Callback GetNewKey();
    std::vector<Callback> GetNewKeys(int numKeys);

    bool IsLocked() const { return MissingKeys() != 0; }
    int MissingKeys() const { return state->missingKeys; }

    // The first key is out, and the last one has been used. A lock can close and open again.
    Event<>& OnLock() { return state->onLock; }
    Event<>& OnUnlock() { return state->onUnlock; }
    // Nobody hears of it any more.
    void Kill();

private:
    struct State {
        int missingKeys = 0;
        Event<> onLock;
        Event<> onUnlock;
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};
