// What boxes have to say while the game is out of sight.
#pragma once
#include "services/notifications/ILocalNotificationCreator.h"

// The free box will be ready.
class MoneyPotNotificationCreator : public Com::Tarv::LocalNotifications::ILocalNotificationCreator {
public:
    void Create(Com::Tarv::LocalNotifications::INotificationScheduler& scheduler) override;
};

// The slot whose time runs will have opened its box.
class GiftBoxReadyNotificationCreator : public Com::Tarv::LocalNotifications::ILocalNotificationCreator {
public:
    void Create(Com::Tarv::LocalNotifications::INotificationScheduler& scheduler) override;
};

// Boxes that can be opened or started already, and were left lying.
class ReminderNotificationCreator : public Com::Tarv::LocalNotifications::ILocalNotificationCreator {
public:
    void Create(Com::Tarv::LocalNotifications::INotificationScheduler& scheduler) override;
};
