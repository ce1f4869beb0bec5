// The lobby's way to the list of live events. It shows one running event after the other.
#pragma once
#include "core/Callback.h"
#include "engine/frame/Routine.h"
#include "engine/graphics/Image.h"
#include "events/EventFetchers.h"

class EventPromoRibbon;
class JButton;
namespace View {
class SimpleClock;
}

class EventButton : public Component {
public:
    static constexpr float ROTATION_PERIOD = 4;

    void Initialize(LobbyEventButtonEventFetcher fetcher, Callback onClick);
    // It is there only while one of its events runs.
    void Refresh();
    void UpdateEventList();

    void OnEnable() override { ShowAndRotate(); }

private:
    friend struct Describe<EventButton>;

    bool HasEventsToDisplay() const;
    void ShowAndRotate();
    Routine Rotate();
    void ShowCurrentEvent();
    void ShowPromoRibbon(IEvent const& event);

    Ref<JButton> button;
    Ref<View::SimpleClock> timer;
    Ref<Image> eventIcon;
    Ref<Image> frame;
    std::vector<std::shared_ptr<Sprite const>> backgroundFrames;
    Ref<EventPromoRibbon> promoTextRibbonLarge;
    Ref<EventPromoRibbon> promoTextRibbonSmall;
    Ref<SceneObject> titleRibbon;
    Ref<SceneObject> notificationBadge;
    Ref<SceneObject> iconContainer;

    LobbyEventButtonEventFetcher eventFetcher;
    LiveEvents events;
    std::size_t currentEventIndex = 0;
};
