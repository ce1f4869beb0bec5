/*
 * Fills a scroll list with one GachaMenuItem for each box it is handed, in the order given. Unlike
 * GachaView it neither sorts the boxes nor enlarges them, and it marks none as the last item.
 */
#include "events/giftboxes/screens/shop/EventPanelMiniGachaView.h"

#include "events/giftboxes/screens/shop/GachaMenuItem.h"
#include "ui/ScreenKit.h"
#include "ui/lists/ScrollList.h"

template <> struct Describe<EventPanelMiniGachaView> {
    using Self = EventPanelMiniGachaView;
    static constexpr std::string_view name = "EventPanelMiniGachaView";
    static constexpr FieldList fields{
        Member<&Self::scrollList>,
    };
};
template struct Registered<EventPanelMiniGachaView>;

void EventPanelMiniGachaView::Initialize(std::vector<GiftBoxStore::Row> const& boxes) {
    scrollList->AddItemsAndInit<GachaMenuItem>(
        boxes, [](GachaMenuItem& item, GiftBoxStore::Row const& box, int) { item.Initialize(box); });
}
