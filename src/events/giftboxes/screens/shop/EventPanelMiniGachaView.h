// A short list of shop boxes on the page of an event.
#pragma once
#include "engine/objects/Component.h"
#include "events/giftboxes/records/GiftBox.h"

class ScrollList;

class EventPanelMiniGachaView : public Component {
public:
    void Initialize(std::vector<GiftBoxStore::Row> const& boxes);

private:
    friend struct Describe<EventPanelMiniGachaView>;

    Ref<ScrollList> scrollList;
};
