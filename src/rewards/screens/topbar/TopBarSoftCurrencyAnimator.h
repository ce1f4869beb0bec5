// Lets the coin in the top bar bounce.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

template <class T> struct Describe;
class Animator;

namespace View {
class TopBarSoftCurrencyAnimator : public Component {
public:
    // A second bounce replaces the callback of the first.
    void PlayCoinBounce(Callback onComplete);
    // Called by the end of the clip.
    void CallOnComplete() { SafeInvoke(curOnComplete); }
    void ResetAnimatorState();

private:
    friend struct Describe<TopBarSoftCurrencyAnimator>;

    Ref<Animator> animator;
    Callback curOnComplete;
};
}
