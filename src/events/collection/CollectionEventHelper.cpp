/*
 * Puts collection events in order by the display priority of their kind, and words the points a
 * gift box can bring, as a range if the event guarantees points and as a mere chance otherwise.
 */
#include "events/collection/CollectionEventHelper.h"

#include "core/collections/ListExtensions.h"
#include "events/collection/LiveCollectionEvent.h"
#include "ui/format/TextFormatter.h"

namespace CollectionEventHelper {

int GetCollectionEventDisplayPriority(LiveCollectionEvent const& event) { return event.Kind().DisplayPriority; }

CollectionEvents SortCollectionEventsViaDisplayPriority(CollectionEvents const& events) {
    return ListExtensions::OrderedBy(events, [](auto const& one) { return GetCollectionEventDisplayPriority(*one); });
}

std::string GetTextBasedOnGiftboxDisplayData(LiveCollectionEvent const& event, GiftboxDisplayData const& box) {
    // Without a guarantee no numbers are shown, and the minimum and maximum are not asked for.
    if (!event.GuaranteesPointsInGiftBox(box.GiftboxReference))
        return TranslationStore::GetText("box_info.event_points_chance");
    return TextFormatter::Range(
        event.MinCollectionPointsFromGiftBox(box.GiftboxReference, box.BoxLevel, box.UserLevel),
        event.MaxCollectionPointsFromGiftBox(box.GiftboxReference, box.BoxLevel, box.UserLevel));
}

}
