/*
 * Decides at each call of Schedule whether the player stays with his recorded dice event or enters
 * a new one. An enrolment that still holds, or dice that an ended event still owes him, leave
 * everything as it is. Otherwise old dice are discarded, and active events with rewards and
 * fitting sources are begun.
 */
#include "events/dice/DiceEventScheduler.h"

#include "core/collections/ListExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Transaction.h"
#include "events/EventService.h"
#include "events/dice/DiceConsumer.h"
#include "events/dice/PlayerDiceEvent.h"
#include "player/PlayerStats.h"

namespace DiceEventScheduler {

// Asks for expiry and not for activity, so an event that only rests keeps its player.
static bool TakesPart(Model::PlayerDiceEvent const& player) {
    return player.EnrolledInThisRun() && !player.DynamicEvent()->IsExpired();
}

// References without a row are left out. The result can be empty, and Schedule then passes the
// event over.
static DiceEventSourcesStore::Row SourcesFor(Model::DiceEvent const& event) {
    std::vector<DiceEventSourcesStore::Row> sources;
    for (auto const& reference : event.DiceEventSourcesReference)
        if (auto const row = DiceEventSourcesStore::Get(reference)) sources.push_back(row);
    return Model::Segment::GetBestFittingSegment(
        sources, [](auto const& row) -> auto const& { return row->Segment; }, *PlayerStats::GetUserInstance());
}

void Schedule(Model::User& user) {
    // Enrolment is stamped with this clock and later compared with the event's start, so it waits
    // for the server's time.
    if (!QzoSystemTime::HasServerTime()) return;
    auto const before = PlayerDiceEventStore::LastRecorded();
    if (before && (TakesPart(*before) || DiceConsumer::AreOwed(*before, user))) return;
    Com::Tarv::Sqlite::Transaction transaction;
    // Must come after the check for owed dice, or those that PayOnceEnded has yet to roll would be
    // lost.
    DiceConsumer::DiscardLeftovers(user);
    for (auto const& row : DiceEventStore::All()) {
        auto const event = EventService::GetDynamicEvent(row->DynamicEventReference);
        if (!row->Enabled || !row->MaxTierReward() || !event || !event->IsActive()) continue;
        if (auto const sources = SourcesFor(*row)) PlayerDiceEventStore::Begin({row, QzoSystemTime::Now(), sources});
    }
    transaction.Commit();
}

}
