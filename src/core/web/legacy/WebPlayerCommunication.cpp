/*
 * Matches messages from a web page with callbacks registered under a key, each used once.
 */
#include "core/web/legacy/WebPlayerCommunication.h"

#include "core/collections/JSONHelper.h"
#include "engine/objects/SceneObject.h"

using Tarv::Core::IO::WebPlayerCommunication;
using namespace Tarv::Core::Extensions::DictionaryExtensions;

OrderedMap<std::string, std::function<void(std::string const&)>> WebPlayerCommunication::pending;

void WebPlayerCommunication::WaitForJSON(std::string const& key, std::function<void(std::string const&)> callback) {
    // try_emplace leaves the first callback in place when the key is taken, and the caller gets
    // the exception.
    if (!pending.try_emplace(key, std::move(callback)).second)
        throw InvalidArgument("Somebody waits for \"" + key + "\" already.");
}

void WebPlayerCommunication::ReceiveJSON(std::string_view param) {
    Json const message = JSONHelper::Parse(param);
    // A message without a value is dropped, and whoever waits for its key goes on waiting.
    if (!ContainsKeyAndValueNotNull(message, "value")) return;
    auto const waiting = pending.find(AsString(message, "key"));
    if (waiting == pending.end()) return;
    // Moved out and erased before the call, so that the callback may wait for the same key again.
    auto const callback = std::move(waiting->second);
    pending.erase(waiting);
    callback(AsString(message, "value"));
}

void WebPlayerCommunication::Awake() { Destroy(Owner()); }
