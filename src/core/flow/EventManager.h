// How screens and features meet without knowing each other: one triggers an event, everybody who listens hears it at
// once, in the order in which they came, before `Trigger` returns.
//
//     EventManager::Trigger(EventKeys::LevelUp, newLevel);
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"
#include "engine/objects/Ref.h"

#include <string>
#include <type_traits>
#include <vector>

class EventListeningBehaviour;

class EventDispatcher {
public:
    // Without a listener nothing happens. What a listener throws ends the delivery and reaches the sender.
    void Trigger(EventId key, void const* data);

    bool HasListener(EventId key) const;

    void AddListener(EventListeningBehaviour& listener);
    void RemoveListener(EventListeningBehaviour& listener);

    // A scene change begins: who never woke is dropped, and who survives the change hears nothing for a while.
    void ClearUnAwoken();
    // The old scene is gone, and its listeners with it; the surviving ones come first again. Whoever began to listen
    // during the change is dropped too, so one that is to survive must be made before it.
    void ClearAllOnSceneLoad();

private:
    std::vector<Ref<EventListeningBehaviour>> listeners;
    std::vector<Ref<EventListeningBehaviour>> persistentListeners;
};

namespace EventManager {

EventDispatcher& Dispatcher();

inline void Trigger(EventKey<> key) { Dispatcher().Trigger(key, nullptr); }
template <class Payload> void Trigger(EventKey<Payload> key, std::type_identity_t<Payload> const& data) {
    Dispatcher().Trigger(key, &data);
}

// A callback that triggers the event each time it is called, for a button or the end of a dialog.
inline Callback Action(EventKey<> key) {
    return [key] { Trigger(key); };
}
template <class Payload> Callback Action(EventKey<Payload> key, std::type_identity_t<Payload> data) {
    return [key, data = std::move(data)] { Trigger(key, data); };
}

// The same for a name that stands in reference data.
inline Callback ActionByName(std::string name) {
    return [name = std::move(name)] { Dispatcher().Trigger(EventKey<>::Named(name), nullptr); };
}
template <class Payload> Callback ActionByName(std::string name, Payload data) {
    return [name = std::move(name), data = std::move(data)] {
        Dispatcher().Trigger(EventKey<Payload>::Named(name), &data);
    };
}

inline void ClearUnAwoken() { Dispatcher().ClearUnAwoken(); }
inline void ClearAllOnSceneLoad() { Dispatcher().ClearAllOnSceneLoad(); }
}
