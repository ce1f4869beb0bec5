/*
 * Shows one offer and turns a tap into an event that carries the button itself, so the listener
 * can mark it as selected and later read its offer. Initialize is repeated as the state changes
 * and sets every part both ways, so nothing stays from the offer before.
 */
#include "match/screens/category/PickACategorySubjectButton.h"

#include "core/flow/keys/MatchKeys.h"
#include "match/questions/SubjectNames.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<View::PickACategorySubjectButton> {
    static constexpr std::string_view name = "PickACategorySubjectButton";
    static constexpr FieldList fields{
        Member<&View::PickACategorySubjectButton::button>,
        Member<&View::PickACategorySubjectButton::defaultBackground>,
        Member<&View::PickACategorySubjectButton::selectedBackground>,
        Member<&View::PickACategorySubjectButton::subjectIcons>,
        Member<&View::PickACategorySubjectButton::subjectIcon>,
        Member<&View::PickACategorySubjectButton::subjectStarburst>,
        Member<&View::PickACategorySubjectButton::descriptionText>,
        Member<&View::PickACategorySubjectButton::costLayoutElement>,
        Member<&View::PickACategorySubjectButton::costLabel>,
        Member<&View::PickACategorySubjectButton::freeLabel>,
    };
};
template struct Registered<View::PickACategorySubjectButton>;

namespace View {

void PickACategorySubjectButton::Initialize(Offer const& newOffer, bool selected, bool siblingHasCost) {
    offer = newOffer;
    button->SetAction([this] { EventManager::Trigger(EventKeys::PickACategorySubjectButtonTapped, Ref(*this)); });
    SetButtonInteractable(true);

    defaultBackground->SetActive(!selected);
    selectedBackground->SetActive(selected);
    // The starburst is for a selected subject; a selected random choice gets only the background.
    subjectStarburst->SetActive(selected && offer);
    subjectIcon->SetSprite(subjectIcons->Get(offer ? NameOf(offer->Subject) : "Random"));
    descriptionText->SetText(offer ? EnumExtensions::DisplayString(offer->Subject)
                                   : TranslationStore::GetText("pick_category.random_category_button"));

    // Both a subject without a price and the random choice end up with no cost, and so show the
    // free label.
    auto const cost = offer ? offer->Cost : std::nullopt;
    // With one offer priced 5, one free and one random, all three keep the cost area, the last two
    // because a sibling has a price.
    costLayoutElement->SetActive(cost || siblingHasCost);
    costLabel->Initialize(cost, {.Type = "single"});
    freeLabel->SetActive(!cost);
}

void PickACategorySubjectButton::SetButtonInteractable(bool on) { button->SetInteractable(on); }

}
