/*
 * Drives a tile's animator: Initialize stores the starting state, Start shows it, and Animate
 * plays the step to the next state and calls back once OnAnimationComplete is called.
 */
#include "events/puzzles/screens/SetLtoTile.h"

#include "ui/ScreenKit.h"

template <> struct Describe<View::SetLtoTile> {
    using Self = View::SetLtoTile;
    static constexpr std::string_view name = "SetLtoTile";
    static constexpr FieldList fields{Member<&Self::animator>, Member<&Self::lockedBackground>,
                                      Member<&Self::unlockedBackground>};
    static constexpr FieldList operations{Operation{"OnAnimationComplete", &Self::OnAnimationComplete}};
};
template struct Registered<View::SetLtoTile>;

namespace View {

void SetLtoTile::Initialize(Data const& data) {
    lockedBackground->SetSprite(data.LockedBackground);
    unlockedBackground->SetSprite(data.UnlockedBackground);
    initialState = data.InitialState;
}

void SetLtoTile::Start() {
    // In the order of InitialStateEnum, whose value is the index: Unlocked is 1 and picks the
    // second trigger.
    constexpr char const* triggers[]{"locked", "unlocked", "revealed"};
    animator->SetTrigger(triggers[static_cast<std::size_t>(initialState)]);
}

void SetLtoTile::Animate(Callback onComplete) {
    // Stored before the trigger, so that it is there when the animation ends. A second call before
    // then replaces the first callback.
    onAnimated = std::move(onComplete);
    animator->SetTrigger("animate");
}

// The member is emptied before the call, so the callback may start another Animate without losing
// the new callback.
void SetLtoTile::OnAnimationComplete() { SafeInvoke(std::exchange(onAnimated, {})); }

}
