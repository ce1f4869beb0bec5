/*
 * Starts the coin's bounce through an animator trigger and holds the caller's callback until the
 * clip reports its end through `CallOnComplete`, which is registered by name.
 */
#include "rewards/screens/topbar/TopBarSoftCurrencyAnimator.h"

#include "ui/ScreenKit.h"

template <> struct Describe<View::TopBarSoftCurrencyAnimator> {
    using Self = View::TopBarSoftCurrencyAnimator;
    static constexpr std::string_view name = "TopBarSoftCurrencyAnimator";
    static constexpr FieldList fields{Member<&Self::animator>};
    static constexpr FieldList operations{Operation{"CallOnComplete", &Self::CallOnComplete}};
};
template struct Registered<View::TopBarSoftCurrencyAnimator>;

namespace View {
void TopBarSoftCurrencyAnimator::PlayCoinBounce(Callback onComplete) {
    // An animator that isn't running would never reach the end of the clip, so the callback runs
    // at once and nobody is left waiting.
    if (!animator->ActiveAndEnabled()) {
        SafeInvoke(onComplete);
        return;
    }
    curOnComplete = std::move(onComplete);
    animator->SetTrigger("CoinBounce");
}

void TopBarSoftCurrencyAnimator::ResetAnimatorState() { animator->Rebind(); }
}
