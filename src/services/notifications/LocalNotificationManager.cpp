/*
 * Gathers the game's notices at a pause and hands them to NativeNotifications.
 * UpdateScheduledNotifications clears the old ones and asks each creator, which calls back into
 * Schedule with itself as the sender. The list of creators turns that sender into an id, and the
 * date is then converted from the game's time to the device's. Initialize has to come first, as
 * the list, the first id and the permission all come from there.
 */
#include "services/notifications/LocalNotificationManager.h"

#include "core/Callback.h"
#include "core/Failures.h"
#include "core/time/QzoSystemTime.h"
#include "engine/frame/Guard.h"
#include "services/notifications/NativeNotifications.h"

namespace Com::Tarv::LocalNotifications {

void LocalNotificationManager::Initialize(std::vector<Notification> creators, int firstId,
                                          std::function<bool()> permission) {
    notifications = std::move(creators);
    baseId = firstId;
    canScheduleNotifications = std::move(permission);
    // Comes last because cancelling needs the new first id and the number of creators. It clears
    // what is still scheduled under those ids.
    UpdateScheduledNotifications(false);
}

void LocalNotificationManager::AddNotificationCreator(std::shared_ptr<ILocalNotificationCreator> creator, int id) {
    // Ignored while the list is empty, as it is before Initialize. The id should follow on from
    // the others, because CancelAll covers a range as long as the list: with a first id of 100 and
    // three creators, 100 to 102.
    if (!notifications.empty()) notifications.push_back({id, std::move(creator)});
}

// A game that is closed while it is out of sight pauses twice.
void LocalNotificationManager::UpdateScheduledNotifications(bool appPaused) {
    if (appPaused && !CanScheduleLocalNotifications()) return;
    // Cancelling first keeps a second pause from scheduling everything twice, since
    // NativeNotifications accepts several notices with one id.
    CancelAll();
    if (!appPaused) return;
    for (auto const& notification : notifications)
        Guard("a notification", [&] { notification.Creator->Create(*this); });
}

bool LocalNotificationManager::CanScheduleLocalNotifications() const {
    // A missing permission function counts as a refusal; calling an empty one would throw.
    return canScheduleNotifications && canScheduleNotifications();
}

void LocalNotificationManager::Schedule(ILocalNotificationCreator const& notificationType, std::string const& message,
                                        std::string const& translationKey, std::string const& groupId, DateTime date) {
    // The creator is found by its address, so it must be the very object that was registered.
    // Another one of the same class ends in the exception below.
    auto const known = std::ranges::find(notifications, &notificationType,
                                         [](Notification const& notification) { return notification.Creator.get(); });
    if (known == notifications.end()) throw KeyNotFound("This notification has no id");
    Schedule(known->Id, message, translationKey, groupId, date);
}

void LocalNotificationManager::Schedule(int notificationTypeId, std::string const& message,
                                        std::string const& translationKey, std::string const& groupId,
                                        DateTime scheduleTime) {
    constexpr TimeSpan soonest = 29s;
    // A date that is too close or already past is moved, not dropped: one 10 seconds ahead becomes
    // 29 seconds ahead. The comparison is made in the game's time, before the conversion to the
    // device's clock in UTC that NativeNotifications goes by.
    DateTime const time = std::max(scheduleTime, Utilities::SystemTime::Now() + soonest);
    NativeNotifications::Instance().Schedule({notificationTypeId, message, translationKey, groupId,
                                              Utilities::SystemTime::ToDeviceTime(time).ToUniversalTime()});
    SafeInvoke(onScheduleNotification, message);
}

bool LocalNotificationManager::Cancel(int notificationTypeId) {
    return NativeNotifications::Instance().Cancel(notificationTypeId);
}

void LocalNotificationManager::CancelAll() {
    NativeNotifications::Instance().CancelAll(baseId, static_cast<int>(notifications.size()));
}

bool LocalNotificationManager::ValidNotificationTypeId(int notificationTypeId) const {
    return std::ranges::count(notifications, notificationTypeId, &Notification::Id) > 0;
}

void LocalNotificationManager::ReceiveNotification(std::string const& jsonPayload) {
    SafeInvoke(onReceiveNotification, jsonPayload);
}

}
