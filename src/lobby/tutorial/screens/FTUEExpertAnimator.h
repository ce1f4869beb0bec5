// Keeps an expert who speaks in the tutorial alive: a blink every few seconds.
#pragma once
#include "engine/frame/Routine.h"
#include "engine/objects/Component.h"

template <class T> struct Describe;
class Animator;

class FTUEExpertAnimator : public Component {
public:
    void OnEnable() override { StartRoutine(Blink()); }

private:
    friend struct Describe<FTUEExpertAnimator>;

    Routine Blink();

    Ref<Animator> animator;
};
