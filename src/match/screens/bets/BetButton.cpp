/*
 * Joins a button with the image and the sign that show its state. Taps go to the button alone, and
 * the looks are set apart from them.
 */
#include "match/screens/bets/BetButton.h"

#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<BetButton> {
    static constexpr std::string_view name = "BetButton";
    static constexpr FieldList fields{
        Member<&BetButton::button>,
        Member<&BetButton::image>,
        Member<&BetButton::text>,
        Member<&BetButton::enabledSprite>,
        Member<&BetButton::disabledSprite>,
        Member<&BetButton::enabledTextColor>,
        Member<&BetButton::disabledTextColor>,
    };
};
template struct Registered<BetButton>;

void BetButton::SetAction(Callback action) { button->SetAction(std::move(action)); }

void BetButton::SetInteractable(bool interactable, bool interactableAppearance) {
    button->SetInteractable(interactable);
    // The looks ignore whether taps are taken, so a locked arrow can seem disabled and still
    // answer a tap with its tooltip.
    image->SetSprite(interactableAppearance ? enabledSprite : disabledSprite);
    text->SetTint(interactableAppearance ? enabledTextColor : disabledTextColor);
}
