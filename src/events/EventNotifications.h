// Live events announce while the game is out of sight that they begin or end.
#pragma once
#include "services/notifications/ILocalNotificationCreator.h"

// One for each of the next events: 0 is the soonest.
class EventsStartingNotificationCreator : public Com::Tarv::LocalNotifications::ILocalNotificationCreator {
public:
    explicit EventsStartingNotificationCreator(std::size_t upcomingIndex)
        : upcomingEventIndex(upcomingIndex) {}
    void Create(Com::Tarv::LocalNotifications::INotificationScheduler& scheduler) override;

private:
    std::size_t upcomingEventIndex;
};

// For long events only, and only for a player who stays away.
class EventsEndingNotificationCreator : public Com::Tarv::LocalNotifications::ILocalNotificationCreator {
public:
    void Create(Com::Tarv::LocalNotifications::INotificationScheduler& scheduler) override;
};
