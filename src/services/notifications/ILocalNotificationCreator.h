// One thing that the game may have to say while it is out of sight. At each pause LocalNotificationManager asks every
// creator, which then schedules a notice or stays silent.
#pragma once
#include "core/time/DateTime.h"

#include <string>

namespace Com::Tarv::LocalNotifications {

class ILocalNotificationCreator;

class INotificationScheduler {
public:
    // The creator itself says under which id the notice goes. The key is that of the text; the date is the game's time.
    virtual void Schedule(ILocalNotificationCreator const& notificationType, std::string const& message,
                          std::string const& translationKey, std::string const& groupId, DateTime date) = 0;

protected:
    ~INotificationScheduler() = default;
};

class ILocalNotificationCreator {
public:
    virtual ~ILocalNotificationCreator() = default;
    virtual void Create(INotificationScheduler& scheduler) = 0;
};

}
