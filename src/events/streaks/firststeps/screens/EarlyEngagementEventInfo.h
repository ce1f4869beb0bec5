// The foot of the first steps' page: what counts as a step, and how many were made.
#pragma once
#include "events/screens/page/EventViewInfoSection.h"

class EarlyEngagementEventInfo : public EventViewInfoSection {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt) override;

private:
    friend struct Describe<EarlyEngagementEventInfo>;

    Ref<Text> eventDescriptionText;
    Ref<Text> eventProgressText;
};
