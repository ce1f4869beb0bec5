/*
 * Fires the Blink trigger again and again, with a random pause in between.
 */
#include "lobby/tutorial/screens/FTUEExpertAnimator.h"

#include "core/chance/Random.h"
#include "ui/ScreenKit.h"

template <> struct Describe<FTUEExpertAnimator> {
    static constexpr std::string_view name = "FTUEExpertAnimator";
    static constexpr FieldList fields{Member<&FTUEExpertAnimator::animator>};
};
template struct Registered<FTUEExpertAnimator>;

Routine FTUEExpertAnimator::Blink() {
    // Has no end of its own; the first blink comes before any wait.
    for (;;) {
        animator->SetTrigger("Blink");
        co_await Seconds(EffectRand().Next(2, 5));
    }
}
