/*
 * Starts the burst through an animator trigger and keeps the callback until
 * CallBurstAnimationOnComplete, registered here by name, is called.
 */
#include "ui/animators/GlowBurstEffectAnimator.h"

#include "engine/assets/Registered.h"
#include "engine/motion/Animator.h"

template <> struct Describe<GlowBurstEffectAnimator> {
    using Self = GlowBurstEffectAnimator;
    static constexpr std::string_view name = "GlowBurstEffectAnimator";
    static constexpr FieldList fields{Member<&Self::animator>};
    static constexpr FieldList operations{
        Operation{"CallBurstAnimationOnComplete", &Self::CallBurstAnimationOnComplete}};
};
template struct Registered<GlowBurstEffectAnimator>;

void GlowBurstEffectAnimator::PlayBurstAnimation(Callback onComplete) {
    // Stored before the trigger. A new burst replaces the callback of one still running.
    burstEffectOnCompleteAction = std::move(onComplete);
    animator->SetTrigger("PlayBurstEffect");
}
