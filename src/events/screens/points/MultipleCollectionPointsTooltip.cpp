/*
 * Rebuilds a row of item displays from the given entries, up to a configured limit. With gift box
 * data the text beside each item comes from its event; otherwise it is the item's own amount.
 */
#include "events/screens/points/MultipleCollectionPointsTooltip.h"

#include "rewards/screens/items/ItemDisplayWithText.h"
#include "ui/ScreenKit.h"

template <> struct Describe<MultipleCollectionPointsTooltip> {
    using Self = MultipleCollectionPointsTooltip;
    static constexpr std::string_view name = "MultipleCollectionPointsTooltip";
    static constexpr FieldList fields{
        Member<&Self::itemDisplayInstantiator>,
        Member<&Self::maxEventsToDisplay>,
    };
};
template struct Registered<MultipleCollectionPointsTooltip>;

void MultipleCollectionPointsTooltip::Initialize(Data const& data) {
    // Displays from an earlier call would otherwise count towards the limit below.
    itemDisplayInstantiator->DestroyAllObjects();
    for (auto const& [points, event] : data.PointsDisplayDatas) {
        // With a limit of 3 and five entries, the first three are shown and the rest dropped, so
        // the order of the entries matters.
        if (itemDisplayInstantiator->GetObjectCount() >= maxEventsToDisplay) return;
        Ref const display(itemDisplayInstantiator->InstantiateOneOfMany<View::ItemDisplayWithText>());
        if (data.GiftboxData)
            display->Initialize(points.ItemReference,
                                CollectionEventHelper::GetTextBasedOnGiftboxDisplayData(*event, *data.GiftboxData));
        else
            display->Initialize(points);
    }
}
