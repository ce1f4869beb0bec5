/*
 * Keeps the listeners in order of arrival and offers each event to them, while their own tables
 * decide whether they act. Entries are tested before use, since a listener may be destroyed during
 * delivery. A scene change needs two calls in order: ClearUnAwoken sets the survivors aside, then
 * ClearAllOnSceneLoad makes them the whole list.
 */
#include "core/flow/EventManager.h"

#include "core/flow/EventListeningBehaviour.h"
#include "engine/frame/RunState.h"

EventDispatcher& EventManager::Dispatcher() { return RunState<EventDispatcher>(); }

void EventDispatcher::Trigger(EventId key, void const* data) {
    // Whoever comes or goes meanwhile changes nothing for this event.
    auto const present = listeners;
    for (auto const& listener : present)
        if (listener) listener->OnTrigger(key, data);
}

bool EventDispatcher::HasListener(EventId key) const {
    return std::ranges::any_of(listeners, [&](auto const& listener) { return listener && listener->ListensTo(key); });
}

void EventDispatcher::AddListener(EventListeningBehaviour& listener) { listeners.emplace_back(listener); }

void EventDispatcher::RemoveListener(EventListeningBehaviour& listener) {
    auto const entry = std::find(listeners.begin(), listeners.end(), &listener);
    if (entry != listeners.end()) listeners.erase(entry);
}

void EventDispatcher::ClearUnAwoken() {
    std::erase_if(listeners, [](auto const& listener) { return !listener || !listener->Awoken(); });
    auto const staying = [](auto const& listener) { return !listener->NotDestroyedOnLoad(); };
    // Stable, to keep the order of delivery: from A, B, C with only B surviving, A and C stay and
    // B is set aside.
    auto const surviving = std::stable_partition(listeners.begin(), listeners.end(), staying);
    persistentListeners.assign(surviving, listeners.end());
    listeners.erase(surviving, listeners.end());
}

void EventDispatcher::ClearAllOnSceneLoad() { listeners = std::exchange(persistentListeners, {}); }
