/*
 * Gathers, inside one transaction, what each kind's PayOnceEnded grants for expired events, and
 * lists only those whose grant was not empty.
 */
#include "events/EndedEventRewards.h"

#include "core/time/QzoSystemTime.h"
#include "data/local/Transaction.h"
#include "events/EventService.h"

EndedEventRewards EndedEventRewards::Claim(Model::User& user) {
    EndedEventRewards owed;
    if (!QzoSystemTime::HasServerTime()) return owed;
    Com::Tarv::Sqlite::Transaction transaction;
    for (auto const& event : LiveEvents(EventService::GetAllEvents())) { // a reload replaces the list
        auto const pay = event->Kind().PayOnceEnded;
        if (!pay || !event->IsExpired()) continue;
        auto const granted = pay(*event, user);
        if (granted.IsEmpty()) continue;
        owed.Events.push_back(event);
        owed.Granted.Append(granted);
    }
    // A payment that throws leaves before this commit, and later events go unpaid.
    transaction.Commit();
    return owed;
}
