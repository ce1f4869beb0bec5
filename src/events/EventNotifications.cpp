/*
 * Schedules the local notifications that tell a player when live events begin or are about to end.
 * Both creators take their events from EventService and their limits from the settings, and hand
 * finished texts with a time to the scheduler. The one for beginnings handles a single event
 * picked by its index, the one for endings goes through all active events.
 */
#include "events/EventNotifications.h"

#include "app/Quizora.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/UserDataStore.h"
#include "data/settings/SettingsStore.h"
#include "events/EventService.h"
#include "services/language/records/Translation.h"
#include "services/notifications/PlayerNotificationVariantTracker.h"

using Com::Tarv::LocalNotifications::INotificationScheduler;
using Model::Settings;

static std::chrono::seconds SecondsOf(Settings::Name setting) {
    return std::chrono::seconds(SettingsStore::GetInt(setting));
}

// The soonest first.
static LiveEvents EventsToAnnounce() {
    // The time is read once, so all events are measured against the same moment.
    DateTime const now = QzoSystemTime::Now();
    DateTime const cutoff = now + std::chrono::hours(SettingsStore::GetInt(
                                      Settings::EVENT_STARTING_NOTIFICATION_MAX_HOURS_TO_SCHEDULE_AHEAD_FOR));
    LiveEvents events = ListExtensions::Filter(EventService::GetAllEvents(), [&](auto const& event) {
        // Both bounds are exclusive: with a setting of 24 hours, an event that starts in exactly
        // 24 hours is left out. The last test drops events without a notification, which Create
        // relies on when it dereferences it.
        return event->StartTime() > now && event->StartTime() < cutoff && !event->IsActive() &&
               event->PlayerWillBeEligibleFor() && event->EventStartingNotification();
    });
    // Stable, so events that start together keep their order from EventService, and each index
    // picks a different one.
    std::ranges::stable_sort(events, {}, [](auto const& event) { return event->StartTime(); });
    return events;
}

void EventsStartingNotificationCreator::Create(INotificationScheduler& scheduler) {
    auto const events = EventsToAnnounce();
    // With fewer events than creators, the later ones schedule nothing.
    if (upcomingEventIndex >= events.size()) return;
    IEvent const& event = *events[upcomingEventIndex];
    std::string const key = Model::PlayerNotificationVariantTracker::GetVariantKeyAndRecordScheduled(
        *event.EventStartingNotification(), event.StartTime(), 0);
    scheduler.Schedule(*this,
                       event.EventStartingNotificationNeedsEventNameSubbedIn()
                           ? TranslationStore::FormatWithRawTranslation(key, {event.Name()})
                           : TranslationStore::GetRawTranslation(key),
                       key, "event_starting", event.StartTime());
}

void EventsEndingNotificationCreator::Create(INotificationScheduler& scheduler) {
    constexpr char const* key = "local_notification.event_ending";
    DateTime const lastPlayed = UserDataStore::GetDateTime(Quizora::LAST_PLAYED_TIME, DateTime());
    for (auto const& event : EventService::GetActiveEvents()) {
        DateTime const end = event->UserFacingEndTime();
        bool const isLong = event->Duration() >= SecondsOf(Settings::LOCAL_NOTIFICATION_EVENT_MIN_LENGTH_SECONDS);
        // Players who were here within this span before the end need no reminder. If the event
        // ends at 20:00 and the span is two hours, only someone who last played before 18:00 gets
        // one.
        DateTime const lastVisit = end - SecondsOf(Settings::LOCAL_NOTIFICATION_EVENT_USER_ACTIVE_SECONDS);
        if (isLong && lastVisit > lastPlayed && end > QzoSystemTime::Now())
            scheduler.Schedule(*this, TranslationStore::FormatWithRawTranslation(key, {event->Name()}), key,
                               "event_ending_", end - SecondsOf(Settings::LOCAL_NOTIFICATION_EVENT_ENDING_SECONDS));
    }
}
