// The third phase: what both have won so far, and how long it goes on.
#pragma once
#include "engine/objects/Component.h"
#include "events/EventFwd.h"
#include "events/rivals/ActiveRivalry.h"

class ItemAmountDisplay;
class RivalEventCorners;
template <class T> struct Describe;
namespace View {
class SimpleClock;
}

class RivalEventPanelActiveRivalry : public Component {
public:
    void Initialize(std::shared_ptr<LiveDynamicEvent> const& event, ActiveRivalry const& rivalry);

private:
    // Lets the field description reach the private Refs below.
    friend struct Describe<RivalEventPanelActiveRivalry>;
    static constexpr int POLL_SCORE_INTERVAL_SECONDS = 5;

    // The event and the rivalry come by value, because a coroutine keeps its own copies of such
    // parameters while it is suspended; references like those of Initialize could outlive what
    // they refer to.
    Routine Follow(std::shared_ptr<LiveDynamicEvent> event, ActiveRivalry shown);

    Ref<RivalEventCorners> corners;
    Ref<ItemAmountDisplay> rewardDisplay;
    Ref<ItemAmountDisplay> userScore;
    Ref<ItemAmountDisplay> opponentScore;
    Ref<View::SimpleClock> timeRemainingClock;
};
