/*
 * Lists an event's special rewards and brings the first one that can be won now into view.
 * Initialize fills the list, remembers that item and locks horizontal scrolling; ScrollToAvailable
 * unlocks it, so it has to be called afterwards.
 */
#include "events/collection/screens/SpecialRewardList.h"

#include "engine/controls/ScrollView.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/screens/page/EventRewardDisplayItem.h"
#include "ui/ScreenKit.h"
#include "ui/lists/ScrollList.h"

template <> struct Describe<SpecialRewardList> {
    using Self = SpecialRewardList;
    static constexpr std::string_view name = "SpecialRewardList";
    static constexpr FieldList fields{
        Member<&Self::scrollList>,
    };
};
template struct Registered<SpecialRewardList>;

bool SpecialRewardList::Initialize(LiveCollectionEvent const& event) {
    auto const specials = event.GetAllInterestingSpecialRewards();
    Owner().SetActive(!specials.empty());
    auto const items = scrollList->AddItemsAndInit<EventRewardDisplayItem>(
        specials, [&](EventRewardDisplayItem& item, auto const& special, int) {
            item.Initialize({special.Reward, special.Cycle, special.RewardTierIdx, event.Progress()->CurrentTierLoop,
                             event.ActiveRewardTierIndex()});
        });
    auto const available = std::ranges::find_if(items, &EventRewardDisplayItem::IsAvailableNow);
    // 0 stands both for the first item and for none available, as neither needs any scrolling.
    firstAvailable = available == items.end() ? 0 : static_cast<int>(available - items.begin());
    scrollList->ScrollView()->SetHorizontal(false);
    return !specials.empty();
}

void SpecialRewardList::ScrollToAvailable() {
    auto const letScroll = [this] { scrollList->ScrollView()->SetHorizontal(true); };
    if (firstAvailable == 0) return letScroll();
    // Half of the one before stays in sight.
    float const halfItem = scrollList->Items().front()->Transform().Size().x / 2;
    // Aims at the item before the available one. For index 3 and items 200 wide, that is item 2
    // with an offset of -127.5.
    scrollList->ScrollToItemOnFrameEnd(firstAvailable - 1, -halfItem - 27.5f, 1, letScroll);
}
