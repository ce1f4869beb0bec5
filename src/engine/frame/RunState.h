// State that belongs to one run of the game. Tests and tools stop the game and start it again in the same process, so
// what would be a static variable lives here, and the next run finds it new:
//
//     struct PackDownloads { int running = 0; };
//     ++RunState<PackDownloads>().running;
//
// Main thread only.
#pragma once
#include <functional>
#include <utility>

namespace RunStates {
// Runs once, when the game stops; what was added last runs first.
void AtStop(std::function<void()> forget);
void DropAll();
}

template <class T> T& RunState() {
    static T* state = nullptr;
    if (!state) {
        state = new T();
        RunStates::AtStop([] { delete std::exchange(state, nullptr); });
    }
    return *state;
}
