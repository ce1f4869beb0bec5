/*
 * Builds the data of banners for events that are active, upcoming, recently ended or merely shown.
 * The first three start from GetForNonInteractableEventBanner, which sets the event, the title
 * and, if wanted, a clock, and then add their button action and flags. Button actions and time
 * sources run later, so they hold the event themselves instead of relying on the factory. A tap on
 * an active banner looks the event up again and opens it only if it is still running.
 */
#include "events/screens/banners/EventBannerData.h"

#include "core/collections/ListExtensions.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "data/settings/SettingsStore.h"
#include "events/EventPayloads.h"
#include "events/EventReports.h"
#include "events/EventService.h"

// A banner whose event has ended since the list was made only asks for a new list.
static void OpenEventOfBanner(EventViewData const& page) {
    if (!page.Evnt->IsActive()) return EventService::CheckForEventChanges();
    QuizoraLogger::EventUIEvent("event_panel_event_button_click", *page.Evnt);
    EventManager::Trigger(EventKeys::ShowEventView, page);
}

EventBannerData EventBannerDataFactory::GetForActiveEventBanner(EventViewData::LocationContext locationContext,
                                                                bool tagForEventCarouselFTUEIfApplicable) const {
    EventBannerData data = GetForNonInteractableEventBanner(true, false);
    // After a reload the event is another object.
    data.ButtonAction = [shown = evnt, locationContext] {
        // Falls back to the object shown if the service returns no event; OpenEventOfBanner then
        // decides by its IsActive.
        auto const current = EventService::GetEvent(shown->Reference());
        OpenEventOfBanner({.Evnt = current ? current : shown, .LocationOpenedFrom = locationContext});
    };
    data.AllowNotificationBadge = data.AllowPromoTextRibbon = true;
    // Worked out now, not at display: a reward claimed later leaves the flag as it is until new
    // data is made.
    data.UseHighlightOverlay =
        evnt->HasClaimableReward(user) &&
        SettingsStore::GetBool(Model::Settings::LOBBY_IMPROVEMENTS_ENABLE_HIGHLIGHTED_EVENT_BANNERS);
    if (tagForEventCarouselFTUEIfApplicable &&
        ListExtensions::Contains(EventService::GetAllActiveCampaignCollectionEvents(), evnt->AsCollectionEvent()))
        data.SceneNodeTag = TUTORIAL_TAG;
    return data;
}

EventBannerData EventBannerDataFactory::GetForUpcomingEventBanner() const {
    EventBannerData data = GetForNonInteractableEventBanner(true, true);
    data.Subtitle = TranslationStore::GetText("event_banner.upcoming");
    data.ButtonAction =
        EventManager::Action(EventKeys::ShowInactiveEventModal, {evnt, InactiveEventModalData::States::Upcoming});
    return data;
}

EventBannerData EventBannerDataFactory::GetForRecentlyEndedEventBanner() const {
    // With no clock the second argument has no effect.
    EventBannerData data = GetForNonInteractableEventBanner(false, false);
    data.Subtitle = TranslationStore::GetText("event_banner.ended");
    data.ButtonAction =
        EventManager::Action(EventKeys::ShowInactiveEventModal, {evnt, InactiveEventModalData::States::RecentlyEnded});
    data.UseDarkOverlay = true;
    return data;
}

EventBannerData EventBannerDataFactory::GetForNonInteractableEventBanner(bool showClock,
                                                                         bool showStartTimeInsteadOfEndTime) const {
    EventBannerData data{.Evnt = evnt, .Title = evnt->Name()};
    if (!showClock) return data;
    // Captures the event, not this: a factory may be a temporary, as in EventEndingSoonModal, and
    // gone before the first tick.
    data.GetTimeToDisplay = [event = evnt, showStartTimeInsteadOfEndTime] {
        return showStartTimeInsteadOfEndTime ? event->TimeUntilStart() : event->UserFacingTimeRemaining();
    };
    data.ClockLabel = TranslationStore::GetText(showStartTimeInsteadOfEndTime ? "event_banner.timer_label.starts_in"
                                                                              : "event_view.info_section.timer_label");
    return data;
}
