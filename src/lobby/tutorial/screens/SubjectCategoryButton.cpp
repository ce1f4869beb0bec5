/*
 * Lets a tap switch a subject between chosen and not chosen. Initialize fills in the icon and both
 * labels and connects the button; ToggleIsSelected flips the state, and UpdateElements makes the
 * looks follow it.
 */
#include "lobby/tutorial/screens/SubjectCategoryButton.h"

#include "lobby/tutorial/screens/SubjectCategoryIcon.h"
#include "match/questions/SubjectNames.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<View::SubjectCategoryButton> {
    using Self = View::SubjectCategoryButton;
    static constexpr std::string_view name = "SubjectCategoryButton";
    static constexpr FieldList fields{
        Member<&Self::button>,
        Member<&Self::icon>,
        Member<&Self::frame>,
        Member<&Self::selectedFrame>,
        Member<&Self::unselectedDescription>,
        Member<&Self::selectedDescription>,
        Member<&Self::checkMark>,
    };
};
template struct Registered<View::SubjectCategoryButton>;

namespace View {

void SubjectCategoryButton::Initialize(Model::Question::SubjectType shown) {
    subject = shown;
    icon->SetIcon(subject);
    // Both labels get the same text, since only one of them is visible at a time.
    unselectedDescription->SetText(EnumExtensions::DisplayString(subject));
    selectedDescription->SetText(EnumExtensions::DisplayString(subject));
    button->SetAction([this] { ToggleIsSelected(); });
    // Brings the looks in line with isSelected, which Initialize itself leaves as it was.
    UpdateElements();
}

void SubjectCategoryButton::ToggleIsSelected() {
    isSelected = !isSelected;
    UpdateElements();
}

void SubjectCategoryButton::UpdateElements() {
    // Null takes the selected frame's sprite off again.
    frame->SetOverrideSprite(isSelected ? selectedFrame : nullptr);
    unselectedDescription->Owner().SetActive(!isSelected);
    selectedDescription->Owner().SetActive(isSelected);
    checkMark->SetActive(isSelected);
}

}
