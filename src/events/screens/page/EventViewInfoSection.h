// The foot of an event's page: what the event is about, how long it runs, and the button that leads to it.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "engine/graphics/Image.h"
#include "engine/text/Text.h"
#include "engine/values/Describe.h"
#include "events/EventFwd.h"
#include "events/EventKinds.h"
#include "ui/buttons/JButton.h"
#include "ui/progress/SimpleClock.h"

// Works as it stands or as a base: a derived section can extend Initialize and read the event
// through Event(), while the button logic stays private.
class EventViewInfoSection : public EventListeningBehaviour {
public:
    using ActionButtonActions = ::ActionButtonActions;

    virtual void Initialize(std::shared_ptr<IEvent> const& evnt);
    void ToggleInput(bool toggle) { actionButton->SetInteractable(toggle); }

protected:
    // Null until Initialize has stored an event.
    std::shared_ptr<IEvent> const& Event() const { return event; }

private:
    friend struct Describe<EventViewInfoSection>;

    // Reads the action and label from the event afresh, so it can be called repeatedly.
    void SetupActionButton();
    void ShowHighestAffectedStage() const;

    Ref<Text> descriptionText;
    Ref<JButton> actionButton;
    Ref<View::SimpleClock> timer;
    // Optional in the description below, so a layout may leave it out; code must check it before
    // use.
    Ref<Image> eventIcon;
    // Shared ownership keeps the event available to later button clicks and updates.
    std::shared_ptr<IEvent> event;
};

template <> struct Describe<EventViewInfoSection> {
    using Self = EventViewInfoSection;
    static constexpr std::string_view name = "EventViewInfoSection";
    static constexpr FieldList fields{
        Member<&Self::descriptionText>,
        Member<&Self::actionButton>,
        Member<&Self::timer>,
        Member<&Self::eventIcon, Optional>,
    };
};
