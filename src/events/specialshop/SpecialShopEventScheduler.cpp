/*
 * Enrols the player in a special shop event, but only while no enrolment of his is running, so a
 * running one keeps its segment.
 */
#include "events/specialshop/SpecialShopEventScheduler.h"

#include "core/time/QzoSystemTime.h"
#include "events/EventService.h"
#include "events/specialshop/PlayerSpecialShopEvent.h"
#include "player/PlayerStats.h"

// Of several events the last one stays.
static void ScheduleNewShopEvent() {
    for (auto const& row : SpecialShopEventStore::All()) {
        auto const event = EventService::GetDynamicEvent(row->DynamicEventReference);
        if (!row->Enabled || !event || !event->IsActive()) continue;
        // An event without a fitting segment writes nothing and leaves an earlier match standing.
        if (auto const segment = row->GetBestFittingSegment(*PlayerStats::GetUserInstance()))
            PlayerSpecialShopEventStore::Write({row, QzoSystemTime::Now(), segment});
    }
}

void SpecialShopEventScheduler::Schedule() {
    if (!PlayerSpecialShopEventStore::Running()) ScheduleNewShopEvent();
}
