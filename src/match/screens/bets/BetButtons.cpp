/*
 * Runs the two arrows of a bet selector, which move the bet by one or, when locked, only explain
 * themselves in a tooltip. Initialize gives them their actions, then the range and the bet are
 * set, and SetCurrentBet redraws them and tells the listeners.
 */
#include "match/screens/bets/BetButtons.h"

#include "match/screens/bets/BetButton.h"
#include "ui/ScreenKit.h"
#include "ui/tooltips/Tooltip.h"

template <> struct Describe<BetButtons> {
    static constexpr std::string_view name = "BetButtons";
    static constexpr FieldList fields{
        Member<&BetButtons::increaseBetButton>,
        Member<&BetButtons::decreaseBetButton>,
        Member<&BetButtons::increaseTooltip, Optional>,
        Member<&BetButtons::decreaseTooltip, Optional>,
    };
};
template struct Registered<BetButtons>;

void BetButtons::Initialize(Mode newMode, std::string_view tooltipText) {
    // The arrows are not redrawn here; the new mode shows with the next refresh, such as the one
    // from setting the range.
    blockInteraction = false;
    mode = newMode;
    if (mode == Mode::Enabled) {
        decreaseBetButton->SetAction([this] { ChangeBet(-1); });
        increaseBetButton->SetAction([this] { ChangeBet(1); });
        return;
    }
    // Only the locked mode uses the tooltips, and it needs both.
    auto const explain = [&](BetButton& arrow, Ref<Tooltip> const& tip) {
        tip->SetText(tooltipText);
        // The handles are copied, because the tap comes long after these references are gone.
        arrow.SetAction([tip, arrow = Ref(arrow)] {
            tip->SetWorldXPositionToFollow(arrow->Transform().Position().x);
            tip->Show();
        });
    };
    explain(*decreaseBetButton, decreaseTooltip);
    explain(*increaseBetButton, increaseTooltip);
}

void BetButtons::SetBetRangeAndCurrentBet(int current, int min, int max) {
    // The limits go first, as the bet is checked against them.
    maxBet = max;
    minBet = min;
    SetCurrentBet(current);
}

void BetButtons::SetCurrentBet(int bet) {
    // A bet out of range is dropped without a redraw or an event. Setting the same bet again does
    // raise one.
    if (bet < minBet || bet > maxBet) return;
    currentBet = bet;
    RefreshBetButtons();
    OnBetChanged.Raise();
}

void BetButtons::BlockInteraction() {
    blockInteraction = true;
    RefreshBetButtons();
}

void BetButtons::EnableInteraction() {
    blockInteraction = false;
    RefreshBetButtons();
}

void BetButtons::RefreshBetButtons() {
    bool const locked = mode == Mode::LockedWithTooltip;
    auto const show = [&](BetButton& arrow, bool hasRoom) {
        // With a range of 1 to 5 and a bet of 5, the increase arrow takes no taps; locked, it
        // takes them but looks disabled. A block stops taps in both modes and leaves the looks
        // alone.
        arrow.SetInteractable(!blockInteraction && (locked || hasRoom), !locked && hasRoom);
    };
    show(*decreaseBetButton, minBet < currentBet);
    show(*increaseBetButton, currentBet < maxBet);
}

SceneObject& BetButtons::IncreaseBetButton() const { return increaseBetButton->Owner(); }
SceneObject& BetButtons::DecreaseBetButton() const { return decreaseBetButton->Owner(); }
