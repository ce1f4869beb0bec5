// What to do when something is done. A callback that nobody gave is skipped.
#pragma once
#include <functional>
#include <utility>

using Callback = std::function<void()>;

// Runs a callback if there is one, and says whether there was. It runs as a copy, so that it may put another callback
// in the place where it was kept.
template <class... Parameters, class... Arguments>
bool SafeInvoke(std::function<void(Parameters...)> callback, Arguments&&... arguments) {
    if (!callback) return false;
    callback(std::forward<Arguments>(arguments)...);
    return true;
}
