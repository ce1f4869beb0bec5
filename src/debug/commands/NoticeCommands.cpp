// What the game says while it is out of sight, and what it tells its licensor.
#include "core/time/QzoSystemTime.h"
#include "debug/commands/CommandTables.h"
#include "services/consent/DataCollection.h"
#include "services/notifications/DebugNotificationCreator.h"
#include "services/notifications/LocalNotificationManager.h"
#include "services/notifications/PlayerNotificationVariantTracker.h"

namespace ConsoleCommands {

ConsoleTable NoticeCommands() {
    // The table is static and is built on the first call. Some entries name an existing function
    // directly, others wrap a small step in a lambda. The logging entry flips the current state,
    // so running it twice brings back the first setting.
    static ConsoleCommand const commands[]{
        {"NotificationScheduleLocal", "inSeconds message",
         "Schedule a debug local notification (iOS / Android). As with other notifications, please background or exit "
         "the game to see it.",
         [](int inSeconds, std::string const& message) {
             // This handler only stores a time and a text. The delay is turned into a fixed moment
             // here, so it counts from the command and not from leaving the game: with 60 seconds
             // given and the game left after 20, 40 remain.
             DebugNotificationCreator::TimeScheduled = QzoSystemTime::Now() + std::chrono::seconds(inSeconds);
             // There is one place for the time and one for the text, so a second run replaces what
             // the first one set.
             DebugNotificationCreator::Message = message;
         }},
        {"NotificationCancelAllScheduledLocal", "",
         "Cancel all currently scheduled local notifications (iOS / Android) using the usual method for doing so. This "
         "should not be necessary since the game should cancel when backgrounded, but it may be useful for debugging.",
         [] { Com::Tarv::LocalNotifications::LocalNotificationManager::Instance().CancelAll(); }},
        {"NotificationResetVariantTracker", "",
         "Reset all notification usage counts in `PlayerNotificationVariantTracker`.",
         Model::PlayerNotificationVariantTracker::DebugReset},
        {"NotificationPrintVariantUsages", "",
         "Print all notification usage counts in `PlayerNotificationVariantTracker`. Note that it only tracks "
         "notifications that have variants.",
         Model::PlayerNotificationVariantTracker::DebugGetListOfAllNotificationUsages},
        {"KrevDataToggleLogging", "", "Toggles visibility of Krev logging.",
         [] { Krev::DataCollection::loggingEnabled = !Krev::DataCollection::loggingEnabled; }},
    };
    return commands;
}

}
