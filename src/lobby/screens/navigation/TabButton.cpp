/*
 * Switches a tab between its normal and its selected look. It keeps no record of its state and
 * does not select itself on a tap, so its user has to call SetSelected on both the old and the new
 * tab.
 */
#include "lobby/screens/navigation/TabButton.h"

#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<View::TabButton> {
    static constexpr std::string_view name = "TabButton";
    static constexpr FieldList fields{
        Member<&View::TabButton::button>,
        Member<&View::TabButton::buttonImage>,
        Member<&View::TabButton::normalSprite>,
        Member<&View::TabButton::selectedSprite>,
        Member<&View::TabButton::selectedDecorations>,
    };
};
template struct Registered<View::TabButton>;

namespace View {

void TabButton::SetAction(Callback action) { button->SetAction(std::move(action)); }

void TabButton::SetSelected(bool selected) {
    buttonImage->SetSprite(selected ? selectedSprite : normalSprite);
    for (auto const& decoration : selectedDecorations) decoration->SetActive(selected);
}

}
