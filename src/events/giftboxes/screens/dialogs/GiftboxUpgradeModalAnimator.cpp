/*
 * Runs the introduction of the upgrade offer together with an animation clip. Initialize hides the
 * better box and resets the animator, and StartAnimations shows the box after a short pause and
 * fires the trigger. From then on the clip calls back for the dust, the peeking lids and the end.
 */
#include "events/giftboxes/screens/dialogs/GiftboxUpgradeModalAnimator.h"

#include "events/giftboxes/screens/GiftBoxAnimator.h"
#include "ui/ScreenKit.h"

template <> struct Describe<GiftboxUpgradeModalAnimator> {
    using Self = GiftboxUpgradeModalAnimator;
    static constexpr std::string_view name = "GiftboxUpgradeModalAnimator";
    static constexpr FieldList fields{
        Member<&Self::contentAnimator>,
    };
    // The clip reaches the methods by these strings, so a name changed here must be changed in the
    // clip as well.
    static constexpr FieldList operations{
        Operation{"TurnOnDustParticleEffectForDroppingGiftbox", &Self::TurnOnDustParticleEffectForDroppingGiftbox},
        Operation{"PeekGiftboxes", &Self::PeekGiftboxes},
        Operation{"AnimationComplete", &Self::AnimationComplete},
    };
};
template struct Registered<GiftboxUpgradeModalAnimator>;

void GiftboxUpgradeModalAnimator::Initialize(GiftBoxAnimator& current, GiftBoxAnimator& upgrade) {
    curGiftboxAnimator = current;
    upgradeGiftboxAnimator = upgrade;
    upgrade.Owner().SetActive(false);
    contentAnimator->Rebind();
}

void GiftboxUpgradeModalAnimator::StartAnimations(Callback onComplete) {
    // Despite its name this holds what to do when the animation ends. AnimationComplete takes it
    // out as it runs it, so a repeated call does nothing.
    onClose = std::move(onComplete);
    Waiting::After(*this, 0.5f, [this] {
        // Hidden since Initialize, the box must be active before the trigger or its drop would not
        // be seen.
        upgradeGiftboxAnimator->Owner().SetActive(true);
        contentAnimator->SetTrigger("DropAndSlide");
    });
}

void GiftboxUpgradeModalAnimator::TurnOnDustParticleEffectForDroppingGiftbox() {
    upgradeGiftboxAnimator->SetDustParticleEffect(true);
}

void GiftboxUpgradeModalAnimator::PeekGiftboxes() {
    curGiftboxAnimator->PlayBoxPeekLeftAnimation(true);
    upgradeGiftboxAnimator->PlayBoxPeekLeftAnimation(true);
}
