// A component that hears what happens in the game. It keeps one action for each event; `Listen` may be called before
// it wakes.
//
// Classes that are no components keep a HiddenListener.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"
#include "engine/objects/Component.h"

#include <memory>
#include <string>
#include <type_traits>
#include <unordered_map>

class EventListeningBehaviour : public Component {
public:
    // Replaces the action that was there for this key.
    void Listen(EventKey<> key, Callback action) {
        Store(key, [action = std::move(action)](void const*) { action(); });
    }
    template <class Payload>
    void Listen(EventKey<Payload> key, std::function<void(std::type_identity_t<Payload> const&)> action) {
        Store(key, [action = std::move(action)](void const* data) { action(*static_cast<Payload const*>(data)); });
    }
    bool ListensTo(EventId key) const { return actions.contains(key); }
    void RemoveListenerForEvent(EventId key);
    void RemoveListenersForAllEvents();

    // Its scene object survives scene changes, and hears events again as soon as the new scene comes.
    void KeepAcrossScenes();
    bool NotDestroyedOnLoad() const { return notDestroyedOnLoad; }
    bool Awoken() const { return awoken; }

    // Called by the bus: false when this object has no action for the event.
    bool OnTrigger(EventId key, void const* data);

    // Whoever overrides these calls them too.
    void Awake() override;
    void OnDestroy() override;

private:
    using Action = std::function<void(void const* data)>;

    void Store(EventId key, Action action);
    void InitializeIfRequired();

    // Shared, so that an action may replace or remove itself while it runs.
    std::unordered_map<EventId, std::shared_ptr<Action const>> actions;
    bool initialized = false;
    bool notDestroyedOnLoad = false;
    bool awoken = false;
};

// Ears for a class that is no component: a hidden object that survives scene changes, made when first asked for.
class HiddenListener {
public:
    explicit HiddenListener(std::string objectName)
        : name(std::move(objectName)) {}

    EventListeningBehaviour& Get();
    EventListeningBehaviour* operator->() { return &Get(); }
    void Destroy();

private:
    std::string name;
    Ref<EventListeningBehaviour> listener;
};
