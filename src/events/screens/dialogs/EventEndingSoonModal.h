// Reminds the player, once, of a long event that is about to end.
#pragma once
#include "events/EventPayloads.h"
#include "ui/dialogs/GenericModal.h"

class EventBanner;

class EventEndingSoonModal : public GenericModal {
public:
    using Data = EventEndingSoonModalData;

    void Initialize(Data const& data);

private:
    friend struct Describe<EventEndingSoonModal>;

    Ref<EventBanner> eventBanner;
    Ref<Text> title;
    Ref<Text> description;
    Ref<Image> eventIcon;
    Ref<JButton> actionButton;
};
