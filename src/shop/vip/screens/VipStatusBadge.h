// Shows that the player is a member, and with a clock for how much longer.
#pragma once
#include "core/flow/EventListeningBehaviour.h"

template <class T> struct Describe;

namespace View {

class SimpleClock;

class VipStatusBadge : public EventListeningBehaviour {
public:
    void Start() override;
    void UpdateDisplay(bool active);

private:
    friend struct Describe<VipStatusBadge>;

    Ref<SceneObject> content;
    Ref<SimpleClock> timeRemainingClock;
};

}
