// How the points of collection events are shown where several events run at once.
#pragma once
#include "events/EventFwd.h"
#include "rewards/records/ItemAmount.h"

// So many points, and the event they belong to.
struct CollectionPointsDisplayData {
    Model::ItemAmount ItemAmount;
    std::shared_ptr<LiveCollectionEvent> CollectionEvent;
};

// The box that points are worked out for.
struct GiftboxDisplayData {
    std::string GiftboxReference;
    int BoxLevel = 0;
    int UserLevel = 0;
};

namespace CollectionEventHelper {

int GetCollectionEventDisplayPriority(LiveCollectionEvent const& event);
CollectionEvents SortCollectionEventsViaDisplayPriority(CollectionEvents const& events);
// "3 - 7", or that the box may hold some.
std::string GetTextBasedOnGiftboxDisplayData(LiveCollectionEvent const& event, GiftboxDisplayData const& box);

}
