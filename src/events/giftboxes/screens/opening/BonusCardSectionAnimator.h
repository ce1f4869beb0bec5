// Moves the extra card: out of the box, up to its reveal, or away.
#pragma once
#include "core/Callback.h"
#include "engine/motion/Animator.h"

class BonusCardSectionAnimator : public Component {
public:
    void PlayIntroAnimation(Callback onComplete) { Play("Intro", std::move(onComplete)); }
    void PlayRevealIntroAnimation(Callback onComplete) { Play("RevealIntro", std::move(onComplete)); }
    void PlayDiscardAnimation(Callback onComplete) { Play("Discard", std::move(onComplete)); }

    // Called by the clips, of which one runs at a time.
    void OnIntroAnimationComplete() { Complete(); }
    void OnRevealIntroAnimationComplete() { Complete(); }
    void OnDiscardAnimationComplete() { Complete(); }

private:
    friend struct Describe<BonusCardSectionAnimator>;

    void Play(std::string_view trigger, Callback onComplete);
    void Complete() { SafeInvoke(std::exchange(clipOnComplete, {})); }

    Ref<Animator> animator;
    Callback clipOnComplete;
};
