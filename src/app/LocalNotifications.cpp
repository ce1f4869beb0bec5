/*
 * Gives the notification manager its creators by id, a base id, and the test of whether anything
 * may be scheduled. The test is handed over as a function, so it is answered when the manager asks
 * and not at the start, when nobody has signed in yet. Application has the manager update its
 * notices at pause and resume.
 */
#include "app/LocalNotifications.h"

#include "app/Quizora.h"
#include "core/time/QzoSystemTime.h"
#include "data/refdata/RefDataService.h"
#include "engine/services/Preferences.h"
#include "events/EventNotifications.h"
#include "events/calendar/PlayerInactiveNotificationCreator.h"
#include "events/giftboxes/GiftBoxNotifications.h"
#include "events/leagues/LeaguesEndingNotificationCreator.h"
#include "services/authentication/QzoAuthService.h"
#include "services/notifications/DebugNotificationCreator.h"
#include "services/notifications/LocalNotificationManager.h"

void LocalNotifications::Initialize() {
    // One class can fill several rows that differ by their argument:
    // PlayerInactiveNotificationCreator has 600000, 600004 and 600005 for 1, 2 and 3. A new row
    // takes 600012, wherever it stands.
    Com::Tarv::LocalNotifications::LocalNotificationManager::Instance().Initialize(
        {
            {600000, std::make_shared<PlayerInactiveNotificationCreator>(1)},
            {600001, std::make_shared<MoneyPotNotificationCreator>()},
            {600002, std::make_shared<EventsStartingNotificationCreator>(0)},
            {600003, std::make_shared<GiftBoxReadyNotificationCreator>()},
            {600004, std::make_shared<PlayerInactiveNotificationCreator>(2)},
            {600005, std::make_shared<PlayerInactiveNotificationCreator>(3)},
            {600006, std::make_shared<ReminderNotificationCreator>()},
            {600007, std::make_shared<LeaguesEndingNotificationCreator>()},
            {600008, std::make_shared<EventsEndingNotificationCreator>()},
            {600009, std::make_shared<DebugNotificationCreator>()},
            {600010, std::make_shared<EventsStartingNotificationCreator>(1)},
            {600011, std::make_shared<EventsStartingNotificationCreator>(2)},
        },
        BASE_NOTIFICATION_ID, CanScheduleNotifications);
}

bool LocalNotifications::CanScheduleNotifications() {
    auto const& referenceData = Com::Tarv::RefData::RefDataService::Instance();
    // A setting that was never stored counts as 1, so notices are on until the player turns them
    // off.
    return referenceData.Initialized() && referenceData.Loaded() && QzoAuthService::Instance().IsAuthenticated() &&
           Quizora::User && QzoSystemTime::HasServerTime() && Preferences::GetInt(NotificationsSetting, 1) == 1;
}
