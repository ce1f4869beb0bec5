/*
 * Starts a clip by its trigger and keeps the callback in a single slot. The end events of all
 * three clips empty that slot, so starting another clip before the end replaces the callback that
 * was waiting.
 */
#include "events/giftboxes/screens/opening/BonusCardSectionAnimator.h"

#include "ui/ScreenKit.h"

template <> struct Describe<BonusCardSectionAnimator> {
    using Self = BonusCardSectionAnimator;
    static constexpr std::string_view name = "BonusCardSectionAnimator";
    static constexpr FieldList fields{
        Member<&Self::animator>,
    };
    static constexpr FieldList operations{
        Operation{"OnIntroAnimationComplete", &Self::OnIntroAnimationComplete},
        Operation{"OnRevealIntroAnimationComplete", &Self::OnRevealIntroAnimationComplete},
        Operation{"OnDiscardAnimationComplete", &Self::OnDiscardAnimationComplete},
    };
};
template struct Registered<BonusCardSectionAnimator>;

void BonusCardSectionAnimator::Play(std::string_view trigger, Callback onComplete) {
    // Stored before the trigger is set, so the callback is in place whenever the clip reports its
    // end.
    clipOnComplete = std::move(onComplete);
    animator->SetTrigger(trigger);
}
