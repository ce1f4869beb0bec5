// Calls back a player who stays away: three times, after longer and longer waits. The first call names the gift of the
// daily calendar, if there is one.
#pragma once
#include "services/notifications/ILocalNotificationCreator.h"

class PlayerInactiveNotificationCreator : public Com::Tarv::LocalNotifications::ILocalNotificationCreator {
public:
    // From 1 to 3.
    explicit PlayerInactiveNotificationCreator(int index)
        : messageIndex(index) {}
    void Create(Com::Tarv::LocalNotifications::INotificationScheduler& scheduler) override;

private:
    bool UseLoginRewardMessage() const;

    int messageIndex;
};
