#include "lobby/screens/navigation/TabButton.h"

#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<View::TabButton> {
    static constexpr std::string_view name = "TabButton";
    static constexpr FieldList fields{
        Field{"button", &View::TabButton::button},
        Field{"buttonImage", &View::TabButton::buttonImage},
        Field{"normalSprite", &View::TabButton::normalSprite},
        Field{"selectedSprite", &View::TabButton::selectedSprite},
        Field{"selectedDecorations", &View::TabButton::selectedDecorations},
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
