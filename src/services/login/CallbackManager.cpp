/*
 * Keeps the registered callbacks in one list in the run state, adds new ones at its end and runs
 * those of a type from front to back.
 */
#include "services/login/CallbackManager.h"

#include "engine/frame/RunState.h"

namespace Com::Tarv::Pelm::CallbackManager {
namespace {

struct PelmCallback {
    CallbackType Type;
    std::string Identifier;
    std::function<void(IAuthProvider*)> Callback;
};

std::vector<PelmCallback>& Callbacks() { return RunState<std::vector<PelmCallback>>(); }

}

void RegisterCallback(CallbackType type, std::string identifier, std::function<void(IAuthProvider*)> callback) {
    Callbacks().push_back({type, std::move(identifier), std::move(callback)});
}

bool UnregisterCallback(CallbackType type, std::string const& identifier) {
    // The count of erased entries becomes the result: two of one name give 2, which is true.
    return std::erase_if(Callbacks(),
                         [&](auto const& one) { return one.Type == type && one.Identifier == identifier; });
}

void UnregisterAllCallbacks() { Callbacks().clear(); }

// A callback that is unregistered during the round still runs in it.
void CallCallbacksWithType(CallbackType type, IAuthProvider* provider) {
    // A copy, since a callback may register others.
    for (PelmCallback const& one : std::vector(Callbacks()))
        if (one.Type == type) one.Callback(provider);
}

}
