/*
 * Supplies the contents for a base class that cycles through event points. EntriesOf turns the
 * events into sorted entries, Initialize keeps the boxes and starts the cycling, and the overrides
 * fill in the icon and amounts for one entry at a time.
 */
#include "events/giftboxes/screens/dialogs/GiftboxCyclingEventPointsDisplay.h"

#include "events/collection/LiveCollectionEvent.h"
#include "rewards/screens/items/ItemDisplay.h"
#include "ui/ScreenKit.h"

template <> struct Describe<View::GiftboxCyclingEventPointsDisplay> {
    using Self = View::GiftboxCyclingEventPointsDisplay;
    using Base = View::BaseCyclingEventPointsDisplay;
    static constexpr std::string_view name = "GiftboxCyclingEventPointsDisplay";
    static constexpr FieldList fields{
        Member<&Self::itemDisplay>,
        Member<&Self::amountText>,
        Member<&Self::originalAmountText, Optional>,
    };
};
template struct Registered<View::GiftboxCyclingEventPointsDisplay>;

namespace View {

auto GiftboxCyclingEventPointsDisplay::EntriesOf(CollectionEvents const& events) -> Entries {
    Entries entries;
    // The 1 is the same for every entry and says nothing about the box; the amount shown is worked
    // out from the box data in SetupForItemAmount.
    for (auto const& event : CollectionEventHelper::SortCollectionEventsViaDisplayPriority(events))
        entries.push_back({{event->CollectionPointReference(), 1}, event});
    return entries;
}

void GiftboxCyclingEventPointsDisplay::Initialize(Entries entries, GiftboxDisplayData const& box,
                                                  GiftboxDisplayData const& boxBefore) {
    // Both boxes are stored before the base class starts, since SetupForItemAmount reads them and
    // would otherwise show amounts for the previous box.
    giftboxData = box;
    origGiftboxData = boxBefore;
    BaseCyclingEventPointsDisplay::Initialize(std::move(entries), {.PerformAutoCycling = true}, false);
}

void GiftboxCyclingEventPointsDisplay::SetupForItemAmount(CollectionPointsDisplayData const& entry) {
    using CollectionEventHelper::GetTextBasedOnGiftboxDisplayData;
    itemDisplay->Initialize(entry.ItemAmount);
    amountText->SetText(GetTextBasedOnGiftboxDisplayData(*entry.CollectionEvent, giftboxData));
    // This text is marked Optional in the description, so a layout without a second amount is
    // valid and has to be tested for.
    if (originalAmountText)
        originalAmountText->SetText(GetTextBasedOnGiftboxDisplayData(*entry.CollectionEvent, origGiftboxData));
}

SceneObject* GiftboxCyclingEventPointsDisplay::GetImage() const { return itemDisplay->InstantiatedIcon(); }

}
