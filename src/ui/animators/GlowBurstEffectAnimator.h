// A burst of light that says when it is over.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

template <class T> struct Describe;
class Animator;

class GlowBurstEffectAnimator : public Component {
public:
    void PlayBurstAnimation(Callback onComplete);
    // Called by the end of the clip.
    void CallBurstAnimationOnComplete() { SafeInvoke(burstEffectOnCompleteAction); }

private:
    friend struct Describe<GlowBurstEffectAnimator>;

    Ref<Animator> animator;
    Callback burstEffectOnCompleteAction;
};
