// The better box drops in beside the one that was won, and both lift their lids.
#pragma once
#include "core/Callback.h"
#include "engine/motion/Animator.h"

class GiftBoxAnimator;

class GiftboxUpgradeModalAnimator : public Component {
public:
    void Initialize(GiftBoxAnimator& current, GiftBoxAnimator& upgrade);
    void StartAnimations(Callback onComplete);
    void StartArrowFloatAnimation() { contentAnimator->SetTrigger("ArrowFloat"); }

    // Called by the clip.
    void TurnOnDustParticleEffectForDroppingGiftbox();
    void PeekGiftboxes();
    void AnimationComplete() { SafeInvoke(std::exchange(onClose, {})); }

private:
    friend struct Describe<GiftboxUpgradeModalAnimator>;

    Ref<Animator> contentAnimator;
    Ref<GiftBoxAnimator> curGiftboxAnimator;
    Ref<GiftBoxAnimator> upgradeGiftboxAnimator;
    Callback onClose;
};
