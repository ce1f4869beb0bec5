// Starts one clip of an Animator by its trigger and reports its end. The clip ends by calling FinishedAnimating.
#pragma once
#include <string>

#include "core/Callback.h"
#include "engine/objects/Component.h"

template <class T> struct Describe;
class Animator;

namespace View {
class SimpleAnimator : public Component {
public:
    // Answers `TotalTime`. An object that is not active has nothing to show: it completes at once and answers 0.
    float Play(float delay = 0, Callback onComplete = {});

    void Enable();
    void Disable();
    // The length of the state that the animator is in.
    float TotalTime() const;

    void FinishedAnimating() { SafeInvoke(onFinished); }
    void FinishedShowing() {}

private:
    friend struct Describe<SimpleAnimator>;

    Ref<Animator> animator;
    std::string trigger; // "Start" when empty
    Callback onFinished;
};
}
