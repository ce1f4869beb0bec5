/*
 * Shows the button's clock from the moment it is enabled and passes taps on to the action it was
 * given.
 */
#include "shop/offers/screens/LTOButton.h"

#include "shop/offers/OfferManager.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<LTOButton> {
    static constexpr std::string_view name = "LTOButton";
    static constexpr FieldList fields{Member<&LTOButton::timer>, Member<&LTOButton::button>};
};
template struct Registered<LTOButton>;

void LTOButton::SetAction(Callback action) { button->SetAction(std::move(action)); }

void LTOButton::OnEnable() {
    // Asks anew on each call, so when one offer ends the next takes over; with none running it
    // gives zero.
    timer->Initialize([] {
        auto const first = OfferManager::NextExpiringOffer();
        return first ? first->TimeRemaining() : TimeSpan::zero();
    });
    timer->StartTicking();
}
