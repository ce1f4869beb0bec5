/*
 * Offers the discount one last time and turns the player's choice into one of three callbacks:
 * stay, leave or close. Each of them goes through Dismiss.
 */
#include "match/results/screens/dialogs/ReplayDiscountForfeitDiscountModal.h"

#include "match/results/screens/dialogs/DiscountTag.h"
#include "ui/ScreenKit.h"

template <> struct Describe<ReplayDiscountForfeitDiscountModal> {
    using Self = ReplayDiscountForfeitDiscountModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "ReplayDiscountForfeitDiscountModal";
    static constexpr FieldList fields{
        Member<&Self::stayButton>,
        Member<&Self::leaveButton>,
        Member<&Self::discountTag>,
    };
};
template struct Registered<ReplayDiscountForfeitDiscountModal>;

void ReplayDiscountForfeitDiscountModal::Initialize(Data const& data) {
    discountTag->Initialize(data.DiscountPercent);
    // Wraps an action so that it is handed to Dismiss. The action is captured by copy, because it
    // refers into data, which may be gone when the button is tapped.
    auto const answer = [this](Callback const& action) -> Callback { return [this, action] { Dismiss(action); }; };
    stayButton->SetAction(answer(data.OnStayAction));
    leaveButton->SetAction(answer(data.OnLeaveAction));
    SetCloseAndBackButtonAction(answer(data.OnCloseAction));
}
