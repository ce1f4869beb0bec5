/*
 * Starts a bounce by setting a trigger on the Animator, and holds one callback until the clip
 * reports its end through CallOnComplete.
 */
#include "events/giftboxes/screens/ladder/ProgressViewGiftBoxAnimator.h"

#include "ui/ScreenKit.h"

template <> struct Describe<View::ProgressViewGiftBoxAnimator> {
    using Self = View::ProgressViewGiftBoxAnimator;
    static constexpr std::string_view name = "ProgressViewGiftBoxAnimator";
    static constexpr FieldList fields{
        Member<&Self::animator>,
    };
    static constexpr FieldList operations{
        Operation{"CallOnComplete", &Self::CallOnComplete},
    };
};
template struct Registered<View::ProgressViewGiftBoxAnimator>;

namespace View {

void ProgressViewGiftBoxAnimator::ResetAnimatorState() { animator->Rebind(); }
// The slot is emptied before the call, so a callback that starts the next bounce doesn't have the
// new callback wiped.
void ProgressViewGiftBoxAnimator::CallOnComplete() { SafeInvoke(std::exchange(curOnComplete, {})); }

void ProgressViewGiftBoxAnimator::Play(std::string_view trigger, Callback onComplete) {
    curOnComplete = std::move(onComplete);
    animator->SetTrigger(trigger);
}

}
