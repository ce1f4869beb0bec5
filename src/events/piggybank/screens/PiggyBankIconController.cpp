/*
 * Shows one of three pictures according to the view state, and remembers which. Each change hides
 * all of them first, so two never stand on top of each other.
 */
#include "events/piggybank/screens/PiggyBankIconController.h"

#include "ui/ScreenKit.h"

template <> struct Describe<PiggyBankIconController> {
    static constexpr std::string_view name = "PiggyBankIconController";
    static constexpr FieldList fields{
        Field{"empty", &PiggyBankIconController::piggyBankEmpty},
        Field{"filled", &PiggyBankIconController::piggyBankFilled},
        Field{"overFull", &PiggyBankIconController::piggyBankOverFull},
    };
};
template struct Registered<PiggyBankIconController>;

void PiggyBankIconController::UpdateIcon(PiggyBankViewState state) {
    ResetIcons();
    using enum PiggyBankViewState;
    // Any state other than Filled or Overflowing gets the empty picture. `piggyImage` still points
    // to the last choice after ResetIcons hides it.
    piggyImage = state == Filled ? piggyBankFilled : state == Overflowing ? piggyBankOverFull : piggyBankEmpty;
    piggyImage->Owner().SetActive(true);
}

void PiggyBankIconController::ResetIcons() {
    for (auto const& image : {piggyBankEmpty, piggyBankFilled, piggyBankOverFull}) image->Owner().SetActive(false);
}
