/*
 * Brings the stored tier records in line with the running collection events, in three passes
 * before one commit. Types without a record get one, records whose event is over are judged and
 * released, and free records take up the running event of their type. The order matters, since the
 * last pass skips a record that still holds an event.
 */
#include "events/collection/PlayerCollectionEventSegmentationUpdater.h"

#include "core/collections/ListExtensions.h"
#include "data/local/Transaction.h"
#include "events/collection/CollectionEventRewardSegmentHelper.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/collection/PlayerCollectionEventSegmentation.h"
#include "player/PlayerStats.h"

namespace PlayerCollectionEventSegmentationUpdater {
namespace {

namespace Segments = CollectionEventRewardSegmentHelper;
using Records = PlayerCollectionEventSegmentationStore;

// Who fits no segment gets no tier.
void PlaceNewcomer(LiveCollectionEvent const& event) {
    if (auto const segment = Segments::GetInitialSegmentForCollectionEvent(event, *PlayerStats::GetUserInstance()))
        Records::CreateNewSegmentation(event, segment->TierNumber, 0);
}

// An event that has left the data can't be judged any more; the record only lets go of it.
void CloseEndedEvent(PlayerCollectionEventSegmentation& record, CollectionEvents const& running) {
    auto const next = std::ranges::find(running, record.EventType, &LiveCollectionEvent::Type);
    // Stands before the early return, so a tier that the running event does not offer is corrected
    // even when the record is not due for release.
    bool const corrected = next != running.end() && CorrectInvalidPlayerCollectionEventSegments(**next);
    if (!record.IsUsedForEvent() || (record.CurEvent() && !record.CurEventIsExpired())) return;
    // A tier that was just corrected is not judged by the old event on top of that.
    if (!corrected) Segments::UpdatePlayerSegmentIfCollectionEventExpired(record);
    record.ClearCurEventReference();
}

}

void UpdatePlayerCollectionEventSegmentations(LiveEvents const& events) {
    CollectionEvents running;
    for (auto const& event : events) ListExtensions::AddIfNotNull(running, event->AsCollectionEvent());
    // Ended events are not judged either as long as no collection event runs.
    if (running.empty()) return;

    Com::Tarv::Sqlite::Transaction transaction;
    for (auto const& event : running)
        if (!Records::Contains(event->Type())) PlaceNewcomer(*event);
    for (auto const& record : Records::AllValues()) CloseEndedEvent(*record, running);
    for (auto const& event : running)
        if (auto const record = Records::GetPlayerSegmentationForType(event->Type());
            record && !record->IsUsedForEvent())
            record->UpdateToNewEvent(event->Reference());
    transaction.Commit();
}

bool CorrectInvalidPlayerCollectionEventSegments(LiveCollectionEvent const& event) {
    auto const record = Records::GetPlayerSegmentationForType(event.Type());
    if (!record) return false;
    if (auto const own = Segments::GetEventRewardSegmentForEventWithTier(event, record->TierNumber);
        own && own->Enabled)
        return false;
    // Only tier 0 under an active test is placed anew by the player's stats; every other case
    // moves to the next tier that the helper finds.
    if (record->TierNumber != 0 || !Segments::IsSegmentationABTestActiveForEvent(event)) {
        record->UpdateToNewTier(Segments::FindNextTierNumberIfSegmentNotEnabledOrMissing(event, record->TierNumber));
        return true;
    }
    auto const placed = Segments::GetInitialSegmentForCollectionEvent(event, *PlayerStats::GetUserInstance());
    // If no segment fits, the tier stays and the result is false, so the caller still judges the
    // ended event.
    if (placed) record->UpdateToNewTier(placed->TierNumber);
    return placed != nullptr;
}

}
