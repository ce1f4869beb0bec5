// The rewards that later runs of an event's path hold, side by side.
#pragma once
#include "engine/objects/Component.h"
#include "engine/values/Describe.h"

class LiveCollectionEvent;
class ScrollList;

class SpecialRewardList : public Component {
public:
    // Without any it hides, and answers false.
    bool Initialize(LiveCollectionEvent const& event);
    // The player can scroll once the first reward that is to be won now has come into view.
    void ScrollToAvailable();

private:
    friend struct Describe<SpecialRewardList>;

    Ref<ScrollList> scrollList;
    int firstAvailable = 0;
};
