// The first phase of a rivalry: the player chooses what it is about.
#pragma once
#include "engine/objects/Component.h"
#include "events/EventFwd.h"

class ScrollList;
template <class T> struct Describe;

class RivalEventPanelBountySelect : public Component {
public:
    // `onExpired` runs when no new rivalry can begin any more.
    void Initialize(std::shared_ptr<LiveDynamicEvent> const& event, Callback onExpired);

private:
    friend struct Describe<RivalEventPanelBountySelect>;

    Routine WaitForExpiry(std::shared_ptr<LiveDynamicEvent> event, Callback onExpired);

    Ref<ScrollList> bountyList;
};
