/*
 * Keeps the purchase library's callbacks by type and calls those of one type in the order they
 * were registered. The lists and the verbose log share one Registry in RunState, so these free
 * functions need no object. An identifier may stand for several callbacks of several types, and
 * unregistering takes out all that bear it.
 */
#include "services/purchases/library/IapCallbackManager.h"

#include "engine/frame/RunState.h"

namespace Com::Tarv::Iap::IapCallbackManager {
namespace {

struct Registration {
    std::string Identifier;
    IAPCallback Callback;
};
struct Registry {
    std::map<IAPCallbackType, std::vector<Registration>> Callbacks;
    VerboseLog Steps;
};

auto& Callbacks() { return RunState<Registry>().Callbacks; }

}

void RegisterCallback(IAPCallbackType type, std::string identifier, IAPCallback callback) {
    // Nothing is replaced: registering twice under one identifier gives two calls.
    Callbacks()[type].push_back({std::move(identifier), std::move(callback)});
}

bool UnregisterCallback(IAPCallbackType type, std::string const& identifier) {
    // Checked first, because [] would add a list for an unknown type. Erasing empties a list but
    // leaves its key, so UnregisterCallbacksForIdentifier can loop over the map meanwhile.
    return CallbackIsRegistered(type) &&
           std::erase_if(Callbacks()[type], [&](auto const& entry) { return entry.Identifier == identifier; }) > 0;
}

void UnregisterCallbacksForIdentifier(std::string const& identifier) {
    for (auto const& entry : Callbacks()) UnregisterCallback(entry.first, identifier);
}

bool CallbackIsRegistered(IAPCallbackType type) { return Callbacks().contains(type); }

void CallCallbacksWithType(IAPCallbackType type, Purchase const* purchase) {
    if (!CallbackIsRegistered(type)) return;
    auto const& registrations = Callbacks()[type];
    // A callback may register another of its type, which can move the vector's storage: hence the
    // index, and the copy that outlives the move. The size is read anew each round, so the
    // newcomer is called too.
    for (std::size_t i = 0; i < registrations.size(); ++i) IAPCallback(registrations[i].Callback)(purchase);
}

VerboseLog& OnVerboseLog() { return RunState<Registry>().Steps; }

void OnVerboseLogCall(std::string const& purchaseId, std::string const& step, std::string const& extra) {
    OnVerboseLog().Raise(purchaseId, step, extra);
}

}
