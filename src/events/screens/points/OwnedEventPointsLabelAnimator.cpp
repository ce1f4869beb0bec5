/*
 * Starts the shine by a trigger and keeps the callback until the clip calls CallOnComplete by its
 * registered name.
 */
#include "events/screens/points/OwnedEventPointsLabelAnimator.h"

#include "ui/ScreenKit.h"

template <> struct Describe<View::OwnedEventPointsLabelAnimator> {
    using Self = View::OwnedEventPointsLabelAnimator;
    static constexpr std::string_view name = "OwnedEventPointsLabelAnimator";
    static constexpr FieldList fields{
        Member<&Self::animator>,
    };
    static constexpr FieldList operations{
        Operation{"CallOnComplete", &Self::CallOnComplete},
    };
};
template struct Registered<View::OwnedEventPointsLabelAnimator>;

namespace View {

void OwnedEventPointsLabelAnimator::PlayShine(Callback onComplete) {
    // A second shine before the first ends replaces the first callback.
    curOnComplete = std::move(onComplete);
    animator->SetTrigger("ShineTrigger");
}

void OwnedEventPointsLabelAnimator::ResetAnimatorState() { animator->Rebind(); }
// The member is emptied before the call, so the callback runs once and may itself start a new
// shine.
void OwnedEventPointsLabelAnimator::CallOnComplete() { SafeInvoke(std::exchange(curOnComplete, {})); }

}
