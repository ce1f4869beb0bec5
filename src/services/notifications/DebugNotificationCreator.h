// A notice that a developer has asked for. It stays silent once its moment has passed.
#pragma once
#include "core/time/QzoSystemTime.h"
#include "services/notifications/ILocalNotificationCreator.h"

class DebugNotificationCreator : public Com::Tarv::LocalNotifications::ILocalNotificationCreator {
public:
    static inline DateTime TimeScheduled; // year 1: none
    static inline std::string Message;

    void Create(Com::Tarv::LocalNotifications::INotificationScheduler& scheduler) override {
        if (TimeScheduled != DateTime() && TimeScheduled >= QzoSystemTime::Now())
            scheduler.Schedule(*this, Message, "debug", "debug", TimeScheduled);
    }
};
