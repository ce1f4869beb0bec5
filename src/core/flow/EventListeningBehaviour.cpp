/*
 * Registers a component with the dispatcher and finds its action when an event arrives. Awake or
 * the first Listen, whichever comes earlier, does the registering, and OnDestroy takes it back.
 * HiddenListener puts such a component on a scene object of its own, and makes a new one, without
 * the old actions, once the former is gone.
 */
#include "core/flow/EventListeningBehaviour.h"

#include "core/flow/EventManager.h"
#include "engine/objects/Scene.h"
#include "engine/objects/SceneObject.h"

void EventListeningBehaviour::Awake() {
    awoken = true;
    InitializeIfRequired();
}

void EventListeningBehaviour::OnDestroy() { EventManager::Dispatcher().RemoveListener(*this); }

void EventListeningBehaviour::InitializeIfRequired() {
    if (std::exchange(initialized, true)) return;
    EventManager::Dispatcher().AddListener(*this);
}

void EventListeningBehaviour::Store(EventId key, Action action) {
    InitializeIfRequired();
    actions[key] = std::make_shared<Action const>(std::move(action));
}

void EventListeningBehaviour::RemoveListenerForEvent(EventId key) { actions.erase(key); }

void EventListeningBehaviour::RemoveListenersForAllEvents() { actions.clear(); }

void EventListeningBehaviour::KeepAcrossScenes() {
    Scenes::KeepForever(Owner());
    notDestroyedOnLoad = true;
}

bool EventListeningBehaviour::OnTrigger(EventId key, void const* data) {
    auto const found = actions.find(key);
    if (found == actions.end()) return false;
    std::shared_ptr<Action const> const action = found->second;
    (*action)(data);
    return true;
}

EventListeningBehaviour& HiddenListener::Get() {
    if (!listener) {
        listener = SceneObject::Create(name).Add<EventListeningBehaviour>();
        listener->KeepAcrossScenes();
    }
    return *listener;
}

void HiddenListener::Destroy() {
    // The leading colons reach the global function; the bare name would mean this method.
    if (listener) ::Destroy(listener->Owner());
    listener = nullptr;
}
