// The bounces with which a box on the ladder says that it was reached, or won.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

class Animator;
template <class T> struct Describe;

namespace View {

class ProgressViewGiftBoxAnimator : public Component {
public:
    // A later bounce takes the place of an earlier one, and of its callback.
    void PlayBlueEmphasisBounce(Callback onComplete) { Play("BlueEmphasisBounce", std::move(onComplete)); }
    void PlayGoldEmphasisBounceLeft(Callback onComplete) { Play("GoldEmphasisBounceLeft", std::move(onComplete)); }
    void PlayGoldEmphasisBounceRight(Callback onComplete) { Play("GoldEmphasisBounceRight", std::move(onComplete)); }
    void ResetAnimatorState();

    // Called by the clips.
    void CallOnComplete();

private:
    friend struct Describe<ProgressViewGiftBoxAnimator>;

    void Play(std::string_view trigger, Callback onComplete);

    Ref<Animator> animator;
    Callback curOnComplete;
};

}
