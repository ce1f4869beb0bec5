/*
 * Builds the local notification for one message index and hands it to the scheduler, timed from
 * the present moment. Text and delay are both looked up by that index. The first message switches
 * to a text that names the next calendar gift when the player is eligible for the calendar.
 */
#include "events/calendar/PlayerInactiveNotificationCreator.h"

#include "app/Quizora.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/SettingsStore.h"
#include "events/calendar/DailyCalendarHelper.h"
#include "rewards/ItemNames.h"
#include "services/language/records/Translation.h"

bool PlayerInactiveNotificationCreator::UseLoginRewardMessage() const {
    // EligibleButOffline is not enough here: message 1 then keeps its plain text.
    return messageIndex == 1 &&
           DailyCalendarHelper::EligibleForCalendar(*Quizora::User) == DailyCalendarHelper::Eligibility::Eligible;
}

void PlayerInactiveNotificationCreator::Create(Com::Tarv::LocalNotifications::INotificationScheduler& scheduler) {
    std::string const index = NumberText(messageIndex);
    std::string key = "local_notification.player_inactive_" + index;
    std::string text;
    if (UseLoginRewardMessage()) {
        key = "local_notification.player_inactive.daily_calendar_" + index;
        // An item that isn't found leaves the name empty, and the message is still scheduled.
        auto const gift = ItemStore::Get(DailyCalendarHelper::NextReward().ItemReference);
        text =
            TranslationStore::FormatWithRawTranslation(key, {gift ? ItemNameHelper::GetItemNameInSentence(*gift) : ""});
    } else
        text = TranslationStore::GetRawTranslation(key);
    int const seconds = SettingsStore::GetInt("local_notification_player_inactive_seconds_" + index);
    scheduler.Schedule(*this, text, key, "player_inactive_" + index,
                       QzoSystemTime::Now() + std::chrono::seconds(seconds));
}
