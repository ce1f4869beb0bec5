/*
 * Brings the tier records in line with a list of events. A first pass creates or drops records by
 * event, and a second settles those whose type is in the list, including the ones just created.
 * Both passes share one transaction, committed at the end.
 */
#include "events/tiers/DynamicEventSegmentationUpdater.h"

#include "data/local/Transaction.h"
#include "events/LiveDynamicEvent.h"
#include "events/tiers/DynamicEventSegmentationHandler.h"
#include "player/PlayerStats.h"

namespace DynamicEventSegmentationUpdater {
namespace {

namespace Handler = DynamicEventSegmentationHandler;
using Store = PlayerDynamicEventSegmentationStore;

void CreateOrDropRecord(LiveDynamicEvent const& event) {
    if (Handler::IsSegmentationActiveForEvent(event) && !Store::Contains(event.Type()))
        Store::CreateNewSegmentation(
            event, Handler::GetInitialSegmentTierForDynamicEvent(event, *PlayerStats::GetUserInstance()), 0);
    else if (!Handler::IsAbTestActiveForEvent(event))
        Store::Remove(event.Type());
}

// An event that has left the data can't be judged any more; the record only lets go of it.
void Settle(PlayerDynamicEventSegmentation& record, LiveDynamicEvent const& newEvent) {
    // A tier that is gone or closed is replaced even while the old event runs. The replacement
    // resets the streak, and the old event is then not judged against a tier it wasn't played in.
    bool const corrected = !Handler::PlayerSegmentForEventTypeExistsAndEnabled(newEvent, record.TierNumber);
    if (corrected) record.UpdateToNewTier(Handler::FindNextTierNumberIfCurrentInvalid(newEvent, record.TierNumber));
    auto const bound = record.CurEvent();
    if (bound && !bound->IsExpired()) return;
    if (bound && !corrected) Handler::UpdatePlayerSegmentIfDynamicEventExpired(record, *bound);
    // Clearing comes first because UpdateToNewEvent logs an exception when a reference is still
    // set.
    record.ClearCurEventReference();
    record.UpdateToNewEvent(newEvent.Reference());
}

}

void UpdatePlayerDynamicEventSegmentation(DynamicEvents const& events) {
    Com::Tarv::Sqlite::Transaction transaction;
    for (auto const& event : events) CreateOrDropRecord(*event);
    for (auto const& record : Store::AllValues()) {
        auto const event = std::ranges::find(events, record->EventType, &LiveDynamicEvent::Type);
        if (event != events.end() && Handler::IsAbTestActiveForEvent(**event)) Settle(*record, **event);
    }
    transaction.Commit();
}

void UpdatePlayerDynamicEventSegmentation(LiveEvents const& events) {
    DynamicEvents dynamic;
    for (auto const& event : events)
        if (auto one = event->AsDynamicEvent()) dynamic.push_back(std::move(one));
    UpdatePlayerDynamicEventSegmentation(dynamic);
}

}
