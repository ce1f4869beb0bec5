// What a kind of live event shows on the event's page. It stands on the root of the event's panel template.
#pragma once
#include "core/Callback.h"
#include "events/EventFwd.h"

class EventView;
class JButton;

class IEventPanel {
public:
    // The info button comes hidden. `onIntroComplete` must be called once any introduction is over.
    virtual void Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton,
                            bool openedForFirstTime, Callback onIntroComplete) = 0;
    virtual void OnShown() = 0;
    virtual void OnHidden() = 0;

protected:
    ~IEventPanel() = default;
};
