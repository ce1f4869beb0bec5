/*
 * Fills one row of an info page: the text arrives ready to show, while the picture is looked up by
 * name in the row's own sprite dictionary.
 */
#include "events/screens/dialogs/EventInfoItem.h"

#include "core/scene/ImageElementExtensions.h"
#include "ui/ScreenKit.h"

template <> struct Describe<EventInfoItem> {
    static constexpr std::string_view name = "EventInfoItem";
    static constexpr FieldList fields{
        Member<&EventInfoItem::infoItemText>,
        Member<&EventInfoItem::icon>,
        Member<&EventInfoItem::icons>,
    };
};
template struct Registered<EventInfoItem>;

void EventInfoItem::Initialize(std::string const& iconName, std::string const& itemText) {
    infoItemText->SetText(itemText);
    // A name without a sprite hides the picture, so the text stands alone.
    ImageExtensions::SetSpriteHideIfNull(*icon, icons->Get(iconName));
}
