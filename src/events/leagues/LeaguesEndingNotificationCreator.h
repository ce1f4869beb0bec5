// Reminds a player who stays away that his league's season is about to end.
#pragma once
#include "services/notifications/ILocalNotificationCreator.h"

class LeaguesEndingNotificationCreator : public Com::Tarv::LocalNotifications::ILocalNotificationCreator {
public:
    void Create(Com::Tarv::LocalNotifications::INotificationScheduler& scheduler) override;
    static bool Eligible(DateTime seasonEndTime);
};
