/*
 * Pairs an item's icon with a text, which is either given by the caller or the item's amount
 * written with commas. The icon is left to the item display, and the text can be changed later
 * without touching it.
 */
#include "rewards/screens/items/ItemDisplayWithText.h"

#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<View::ItemDisplayWithText> {
    static constexpr std::string_view name = "ItemDisplayWithText";
    static constexpr FieldList fields{Member<&View::ItemDisplayWithText::itemDisplay>,
                                      Member<&View::ItemDisplayWithText::text>};
};
template struct Registered<View::ItemDisplayWithText>;

namespace View {
void ItemDisplayWithText::Initialize(std::string const& itemReference, std::string_view label) {
    // The amount serves the icon alone: at 0 a currency isn't taken for a single piece.
    itemDisplay->Initialize(Model::ItemAmount{itemReference, 0});
    SetText(label);
}

void ItemDisplayWithText::Initialize(Model::ItemAmount const& amount) {
    itemDisplay->Initialize(amount);
    SetText(TextFormatter::Commas(amount.Amount));
}

void ItemDisplayWithText::SetText(std::string_view label) { text->SetText(label); }
}
