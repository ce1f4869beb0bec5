#include "match/screens/category/PickACategorySubjectButton.h"

#include "core/flow/keys/MatchKeys.h"
#include "match/questions/SubjectNames.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<View::PickACategorySubjectButton> {
    static constexpr std::string_view name = "PickACategorySubjectButton";
    static constexpr FieldList fields{
        Field{"button", &View::PickACategorySubjectButton::button},
        Field{"defaultBackground", &View::PickACategorySubjectButton::defaultBackground},
        Field{"selectedBackground", &View::PickACategorySubjectButton::selectedBackground},
        Field{"subjectIcons", &View::PickACategorySubjectButton::subjectIcons},
        Field{"subjectIcon", &View::PickACategorySubjectButton::subjectIcon},
        Field{"subjectStarburst", &View::PickACategorySubjectButton::subjectStarburst},
        Field{"descriptionText", &View::PickACategorySubjectButton::descriptionText},
        Field{"costLayoutElement", &View::PickACategorySubjectButton::costLayoutElement},
        Field{"costLabel", &View::PickACategorySubjectButton::costLabel},
        Field{"freeLabel", &View::PickACategorySubjectButton::freeLabel},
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
    subjectStarburst->SetActive(selected && offer);
    subjectIcon->SetSprite(subjectIcons->Get(offer ? NameOf(offer->Subject) : "Random"));
    descriptionText->SetText(offer ? EnumExtensions::DisplayString(offer->Subject)
                                   : TranslationStore::GetText("pick_category.random_category_button"));

    auto const cost = offer ? offer->Cost : std::nullopt;
    costLayoutElement->SetActive(cost || siblingHasCost);
    costLabel->Initialize(cost, {.Type = "single"});
    freeLabel->SetActive(!cost);
}

void PickACategorySubjectButton::SetButtonInteractable(bool on) { button->SetInteractable(on); }

}
