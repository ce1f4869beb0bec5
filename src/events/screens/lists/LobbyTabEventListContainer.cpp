/*
 * Chooses between a locked notice, an offline notice and the event list, and works out the tab's
 * badge. UpdateContent makes the choice from the player's level, the active events and whether
 * server time is known; it runs when the tab is shown and, while it is visible, when the server
 * time state changes. The badge is computed separately, so it can change while the tab is hidden.
 */
#include "events/screens/lists/LobbyTabEventListContainer.h"

#include "app/Quizora.h"
#include "core/flow/keys/UtilitiesEventKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/SessionData.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/EventService.h"
#include "events/screens/lists/EventListView.h"
#include "player/User.h"
#include "ui/ScreenKit.h"

template <> struct Describe<LobbyTabEventListContainer> {
    using Self = LobbyTabEventListContainer;
    using Base = LobbyNavigationPanel;
    static constexpr std::string_view name = "LobbyTabEventListContainer";
    static constexpr FieldList fields{
        Member<&Self::eventListView>,
        Member<&Self::offlineInfoSection>,
        Member<&Self::lockedInfoSection>,
        Member<&Self::lockedInfoText>,
    };
};
template struct Registered<LobbyTabEventListContainer>;

void LobbyTabEventListContainer::Initialize(EventListViewEventFetcher fetcher) {
    eventFetcher = std::move(fetcher);
    eventListView->Initialize(eventFetcher, EventViewData::LocationContext::EventTab);
    RefreshEventNotifications();
    lockedSectionMinLevel = SettingsStore::GetInt(Model::Settings::EVENTS_UNLOCK_SCREEN_MIN_LEVEL);
    lockedInfoText->SetText(TranslationStore::Format("events.locked_userlevel_info", {lockedSectionMinLevel}));
    // The offline notice depends on server time, so a visible tab must follow its changes; a
    // hidden one catches up in OnShow.
    Listen(UtilitiesEventKeys::ServerTimeStateChange, [this](TimeSpan) {
        if (Owner().ActiveInHierarchy()) UpdateContent();
    });
}

bool LobbyTabEventListContainer::Visible() const { return ABTests::IsActive(ABTests::EVENT_TAB); }

NotificationStatus LobbyTabEventListContainer::Notification() const {
    return {notificationCount >= 0, notificationCount};
}

void LobbyTabEventListContainer::OnShow(bool playAnimation) {
    // Set before UpdateContent, whose badge refresh then no longer counts upcoming or soon ending
    // events as news.
    SessionData::EventPanelNotificationsSeen = true;
    LobbyNavigationPanel::OnShow(playAnimation);
    UpdateContent();
}

void LobbyTabEventListContainer::UpdateContent() {
    // An active event opens the tab at any level. With a minimum of 10, a player of level 7 sees
    // the notice when nothing is active, but the list when something is.
    bool const locked = Quizora::User->Level < lockedSectionMinLevel && eventFetcher.GetActiveEventsToDisplay().empty();
    bool const online = QzoSystemTime::HasServerTime();
    lockedInfoSection->SetActive(locked);
    // The locked notice takes precedence, so the two are not shown together.
    offlineInfoSection->SetActive(!locked && !online);
    if (locked || !online) return eventListView->Hide();
    eventListView->Show();
    RefreshEventNotifications();
}

void LobbyTabEventListContainer::RefreshEventNotifications() {
    LiveEvents const active = eventFetcher.GetActiveEventsToDisplay();
    auto const fresh = static_cast<int>(std::ranges::count_if(active, &IEvent::IsNewToPlayer));
    auto const endsSoon = [](auto const& event) {
        return EventService::EligibleToShowEventEndingSoonNotification(*event);
    };
    bool const hasNews = !SessionData::EventPanelNotificationsSeen &&
                         (!eventFetcher.GetUpcomingEventsToDisplay().empty() || std::ranges::any_of(active, endsSoon));
    // Two new events give 2. No new event, but an upcoming one before the first look, gives 0;
    // after that look it gives -1.
    notificationCount = fresh > 0 || hasNews ? fresh : -1;
    // Comes after the count is stored, because Notification() reads it from there.
    UpdateNotifications();
}
