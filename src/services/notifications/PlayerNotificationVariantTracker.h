// Some notices have several wordings that take turns. This counts how often each was scheduled, so that the next event
// is announced in other words than the last one.
#pragma once
#include "core/time/DateTime.h"
#include "services/notifications/records/NotificationWithVariants.h"

namespace Model::PlayerNotificationVariantTracker {

// What is kept of one notice.
struct NotificationUsage {
    int UsageIndex = -1; // never
    std::string scheduleTimeString;

    DateTime ScheduleTime() const;
};

void Load(bool force = false);
void Unload();
bool Loaded();

// The key of the text to show. Whoever schedules the same notice again, as every pause does, gets the same one.
std::string GetVariantKeyAndRecordScheduled(NotificationWithVariants const& notification, DateTime dateScheduledFor,
                                            int sameNotificationIfWithinNumHours);
// The two halves of it.
void RecordScheduled(std::string const& notificationKey, DateTime dateScheduledFor,
                     int sameNotificationIfWithinNumHours);
std::string GetVariantKey(NotificationWithVariants const& notification);

bool TrackerContainsKey(std::string const& key);
NotificationUsage ReadTrackerKey(std::string const& key);
void SetTrackerAtKey(std::string const& key, NotificationUsage const& usage);

// For debug commands.
void DebugReset();
std::vector<std::string> DebugGetListOfAllNotificationUsages();

}
