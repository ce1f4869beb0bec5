// Tells of a live event that has not begun yet, or has just ended.
#pragma once
#include "events/EventPayloads.h"
#include "ui/dialogs/GenericModal.h"

class EventBanner;

class InactiveEventModal : public GenericModal {
public:
    using Data = InactiveEventModalData;
    using State = Data::States;

    void Initialize(Data const& data);

private:
    friend struct Describe<InactiveEventModal>;

    Ref<EventBanner> eventBanner;
    Ref<Text> title;
    Ref<Text> description;
    Ref<Image> eventIcon;
    std::vector<Ref<SceneObject>> eventUpcomingDecoration;
    std::vector<Ref<SceneObject>> eventEndedDecoration;
};
