/*
 * Starts an animator by trigger after a delay and reports the end of its clip through a callback.
 * Play stores the callback, enables the animator and schedules the trigger. The callback runs each
 * time FinishedAnimating is called, an operation that is registered here by name next to the
 * fields.
 */
#include "ui/animators/SimpleAnimator.h"

#include "engine/assets/Registered.h"
#include "engine/frame/Waiting.h"
#include "engine/motion/Animator.h"

template <> struct Describe<View::SimpleAnimator> {
    using Self = View::SimpleAnimator;
    static constexpr std::string_view name = "SimpleAnimator";
    static constexpr FieldList fields{Member<&Self::animator>, Member<&Self::trigger>};
    static constexpr FieldList operations{Operation{"FinishedAnimating", &Self::FinishedAnimating},
                                          Operation{"FinishedShowing", &Self::FinishedShowing}};
};
template struct Registered<View::SimpleAnimator>;

namespace View {
float SimpleAnimator::Play(float delay, Callback onComplete) {
    // This path leaves onFinished and the animator as they were; the callback passed in is run
    // directly and not stored.
    if (!Owner().ActiveInHierarchy()) {
        SafeInvoke(onComplete);
        return 0;
    }
    onFinished = std::move(onComplete);
    Enable();
    Waiting::After(*this, delay, [this] { animator->SetTrigger(trigger.empty() ? "Start" : trigger); });
    // The length belongs to the state the animator is in at this point, and the delay is not added
    // to it.
    return TotalTime();
}

void SimpleAnimator::Enable() { animator->SetEnabled(true); }
void SimpleAnimator::Disable() { animator->SetEnabled(false); }
float SimpleAnimator::TotalTime() const { return animator->CurrentLength(); }
}
