/*
 * Switches the lobby button on, with its tap and its countdown, and switches it off again when the
 * countdown finds no time left.
 */
#include "shop/offers/stepup/screens/StepUpOfferButton.h"

#include "core/time/QzoSystemTime.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<View::StepUpOffer::StepUpOfferButton> {
    using Self = View::StepUpOffer::StepUpOfferButton;
    static constexpr std::string_view name = "StepUpOfferButton";
    static constexpr FieldList fields{Member<&Self::timer>, Member<&Self::button>};
};
template struct Registered<View::StepUpOffer::StepUpOfferButton>;

void View::StepUpOffer::StepUpOfferButton::Show(DateTime end, Callback onClick) {
    Owner().SetActive(true);
    button->SetAction(std::move(onClick));
    // The clock gets its time from this function, so the look that finds none left is also what
    // hides the button.
    timer->Initialize([this, end] {
        TimeSpan const left = end - QzoSystemTime::Now();
        if (left <= TimeSpan::zero()) Hide();
        return left;
    });
    timer->StartTicking();
}
