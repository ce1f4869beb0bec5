// What the game says while it is out of sight: "Your free box is ready". Every pause schedules it anew, and all of it
// is called off when the player comes back.
#pragma once
#include "core/BasicSingleton.h"
#include "services/notifications/ILocalNotificationCreator.h"

#include <functional>
#include <memory>
#include <vector>

namespace Com::Tarv::LocalNotifications {

class LocalNotificationManager final : public BasicSingleton<LocalNotificationManager>, public INotificationScheduler {
public:
    struct Notification {
        int Id;
        std::shared_ptr<ILocalNotificationCreator> Creator;
    };
    using OnText = std::function<void(std::string const&)>;

    // The creators are asked in this order. Nothing is scheduled without a permission.
    void Initialize(std::vector<Notification> creators, int firstId, std::function<bool()> permission);
    void AddNotificationCreator(std::shared_ptr<ILocalNotificationCreator> creator, int id);

    void UpdateScheduledNotifications(bool appPaused);
    bool CanScheduleLocalNotifications() const;

    void Schedule(ILocalNotificationCreator const& notificationType, std::string const& message,
                  std::string const& translationKey, std::string const& groupId, DateTime date) override;
    // Half a minute from now at the earliest.
    void Schedule(int notificationTypeId, std::string const& message, std::string const& translationKey,
                  std::string const& groupId, DateTime scheduleTime);
    bool Cancel(int notificationTypeId);
    void CancelAll();
    bool ValidNotificationTypeId(int notificationTypeId) const;

    // For whoever wants to hear of the messages that are scheduled, and of what a notice brought from outside.
    void SetScheduleNotificationCallback(OnText callback) { onScheduleNotification = std::move(callback); }
    void SetReceiveNotificationCallback(OnText callback) { onReceiveNotification = std::move(callback); }
    bool CanProcessReceivedNotifications() const { return static_cast<bool>(onReceiveNotification); }
    void ReceiveNotification(std::string const& jsonPayload);

private:
    std::vector<Notification> notifications;
    int baseId = 0;
    std::function<bool()> canScheduleNotifications;
    OnText onScheduleNotification;
    OnText onReceiveNotification;
};

}

namespace LocalNotifications {
// The player's switch: 1 is on, and so is none.
inline constexpr char const* NotificationsSetting = "notifications_setting";
}
