/*
 * Picks the one live event that a log entry is to name, and writes its name into the entry.
 */
#include "match/hooks/EventLoggingHelper.h"

#include "events/collection/LiveCollectionEvent.h"
#include "services/analytics/EventData.h"

namespace EventLoggingHelper {

LiveEvent ChooseSingleEventToLogFor(std::vector<LiveEvent> const& events) {
    LiveEvent firstCollection;
    for (auto const& event : events) {
        auto const collection = event->AsCollectionEvent();
        if (collection && collection->Row().Type == Model::CollectionEvent::Types::BasicCollection) return event;
        if (!firstCollection) firstCollection = collection;
    }
    // An empty list takes the first branch too, where the pointer is still null, so front() is not
    // called on it.
    return firstCollection || events.empty() ? firstCollection : events.front();
}

void NameEvent(EventData& data, LiveEvent const& event) {
    if (event) data.SetEventReference(event->GetLoggingReference()).SetEventClass(event->GetLoggingClass());
}

}
