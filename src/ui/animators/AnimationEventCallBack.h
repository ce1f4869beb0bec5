// Passes the numbered events of an animation on to whoever listens: `<event at="0.4" call="AnimationEvent"
// number="1"/>`.
#pragma once
#include "engine/frame/Event.h"
#include "engine/objects/Component.h"

class AnimationEventCallBack : public Component {
public:
    Event<int> OnAnimationEvent;

    void AnimationEvent(int value) { OnAnimationEvent.Raise(value); }
};
