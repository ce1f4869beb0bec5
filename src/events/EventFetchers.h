// Which live events the lobby shows where, and in which order. Each asks the event service unless it is given other
// sources.
#pragma once
#include "events/EventFwd.h"

#include <functional>

namespace EventService {
LiveEvents GetActiveEvents();
LiveEvents GetUpcomingEvents();
LiveEvents GetRecentlyEndedEvents();
}

using EventSource = std::function<LiveEvents()>;

struct EventListViewEventFetcher {
    EventSource GetAllActiveEvents = EventService::GetActiveEvents;
    EventSource GetAllUpcomingEvents = EventService::GetUpcomingEvents;
    EventSource GetAllRecentlyEndedEvents = EventService::GetRecentlyEndedEvents;

    // Soonest end first; where banners are highlighted, those with something to claim before the others.
    LiveEvents GetActiveEventsToDisplay() const;
    // Soonest start first.
    LiveEvents GetUpcomingEventsToDisplay() const;
    // Latest end first.
    LiveEvents GetRecentlyEndedEventsToDisplay() const;
};

struct LobbyEventButtonEventFetcher {
    EventSource GetAllActiveEvents = EventService::GetActiveEvents;

    // Without those that the ticker shows.
    LiveEvents GetEventsToDisplay() const;
};

struct LobbyEventTickerEventFetcher {
    EventSource GetAllActiveEvents = EventService::GetActiveEvents;

    // Those of an enabled kind that still have rewards: first what can be claimed, then by priority, then by start.
    LiveEvents GetEventsToDisplay() const;
};
