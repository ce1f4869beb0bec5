/*
 * Turns the events from replaceable sources into the lists the lobby displays. Each fetcher works
 * on its own list of shared pointers, so sorting and erasing leave the source's order alone. Where
 * claimable events go first, that step comes last and keeps the earlier sorting within both
 * groups.
 */
#include "events/EventFetchers.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/IEvent.h"
#include "lobby/records/LobbyCarouselPriority.h"

// The partition must be stable, or the order the caller has just sorted would be lost.
static LiveEvents ClaimableFirst(LiveEvents events) {
    std::ranges::stable_partition(events, [](auto const& event) { return event->HasClaimableReward(*Quizora::User); });
    return events;
}

LiveEvents EventListViewEventFetcher::GetActiveEventsToDisplay() const {
    LiveEvents events = GetAllActiveEvents();
    std::ranges::stable_sort(events, {}, &IEvent::EndTime);
    return SettingsStore::GetBool(Model::Settings::LOBBY_IMPROVEMENTS_ENABLE_HIGHLIGHTED_EVENT_BANNERS)
               ? ClaimableFirst(events)
               : events;
}

LiveEvents EventListViewEventFetcher::GetUpcomingEventsToDisplay() const {
    LiveEvents events = GetAllUpcomingEvents();
    std::ranges::stable_sort(events, {}, &IEvent::StartTime);
    return events;
}

LiveEvents EventListViewEventFetcher::GetRecentlyEndedEventsToDisplay() const {
    LiveEvents events = GetAllRecentlyEndedEvents();
    std::ranges::stable_sort(events, std::greater(), &IEvent::EndTime);
    return events;
}

LiveEvents LobbyEventButtonEventFetcher::GetEventsToDisplay() const {
    LiveEvents events = GetAllActiveEvents();
    // Outside this test nothing is removed, so an event may be on both the button and the ticker.
    if (ABTests::IsActive(ABTests::SHOW_COLLECTION_EVENTS_IN_LOBBY))
        std::erase_if(events, [](auto const& event) { return event->IsSupportedByLobbyEventTicker(); });
    return events;
}

LiveEvents LobbyEventTickerEventFetcher::GetEventsToDisplay() const {
    auto const rowOf = [](auto const& event) { return LobbyCarouselPriorityStore::Get(event->Kind().TickerPriority); };
    // Events without a priority row are dropped here, which lets the sort below dereference rowOf
    // unchecked.
    LiveEvents events = ListExtensions::Filter(GetAllActiveEvents(), [&](auto const& event) {
        return event->IsSupportedByLobbyEventTicker() && !event->AreAllRewardsClaimed() && rowOf(event) &&
               rowOf(event)->Enabled;
    });
    bool const oldestFirst = SettingsStore::GetBool(Model::Settings::EVENT_LOBBY_TICKER_SORT_BY_OLDEST);
    // The start time decides only between equal priorities: 5 comes before 3 whichever started
    // first.
    std::ranges::stable_sort(events, [&](auto const& one, auto const& other) {
        if (rowOf(one)->Priority != rowOf(other)->Priority) return rowOf(one)->Priority > rowOf(other)->Priority;
        return oldestFirst ? one->StartTime() < other->StartTime() : one->StartTime() > other->StartTime();
    });
    return ClaimableFirst(events);
}
