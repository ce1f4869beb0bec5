/*
 * Schedules one local notification ahead of the league season's end, for a player who hasn't
 * played for a while. Create reads the season's end and the tier that LeaguesHelper has stored,
 * asks Eligible, and hands text and time to the scheduler.
 */
#include "events/leagues/LeaguesEndingNotificationCreator.h"

#include "app/Quizora.h"
#include "core/time/TimeTools.h"
#include "data/local/UserDataStore.h"
#include "data/settings/SettingsStore.h"
#include "events/leagues/LeaguesHelper.h"
#include "lobby/features/FeatureManager.h"
#include "player/User.h"
#include "services/language/records/Translation.h"

using Model::Settings;

bool LeaguesEndingNotificationCreator::Eligible(DateTime seasonEndTime) {
    // A threshold, not a visit: he counts as away when he last played before it. With 86400 in the
    // setting and an end on Sunday at 12:00, he must have last played before Saturday at 12:00.
    DateTime const lastVisit =
        seasonEndTime -
        std::chrono::seconds(SettingsStore::GetInt(Settings::LOCAL_NOTIFICATION_LEAGUE_USER_ACTIVE_SECONDS));
    return lastVisit > UserDataStore::GetDateTime(Quizora::LAST_PLAYED_TIME, DateTime()) &&
           LeaguesHelper::EligibleForLeagues(Quizora::User->Level) && FeatureManager::Introduced("leagues");
}

void LeaguesEndingNotificationCreator::Create(Com::Tarv::LocalNotifications::INotificationScheduler& scheduler) {
    constexpr char const* key = "local_notification.league_ending";
    DateTime const end = TimeTools::DateTimeUtcFromSecondsSinceEpoch(LeaguesHelper::CurSeasonEndTime());
    auto const tier = LeaguesHelper::MostRecentTier();
    if (!tier || !Eligible(end)) return;
    scheduler.Schedule(
        *this, TranslationStore::FormatWithRawTranslation(key, {tier->Name()}), key, "league_ending_",
        end - std::chrono::seconds(SettingsStore::GetInt(Settings::LOCAL_NOTIFICATION_LEAGUE_ENDING_SECONDS)));
}
