// Live events on the home tab: their button, their ticker, their list and the page of one of them.
#include "lobby/screens/home/HomeView.h"

#include "app/Quizora.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/LiveDynamicEvent.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/guests/ExpertEventLeaderboardService.h"
#include "events/puzzles/SetLtoProgressTracker.h"
#include "events/puzzles/screens/SetLtoButton.h"
#include "events/screens/banners/EventButton.h"
#include "events/screens/lists/HomePanelEventListContainer.h"
#include "events/screens/page/EventView.h"
#include "events/screens/ticker/LobbyEventBannerTickerController.h"
#include "lobby/screens/home/HomeSubViewStack.h"
#include "lobby/tutorial/FTUEManager.h"
#include "ui/ScreenKit.h"

static bool EventsHaveATab() { return ABTests::IsActive(ABTests::EVENT_TAB); }

void HomeView::InitializeEvents() {
    eventView = pages->Create<EventView>("EventView");
    eventListView = pages->Create<HomePanelEventListContainer>("HomePanelEventListContainer");
    eventListView->Initialize({}, BackToHomeAction());
    // Whether events have a tab is asked at the tap, not here, so the button follows the test's
    // state at that moment.
    eventButton->Initialize({}, [this] {
        EventsHaveATab() ? EventManager::Trigger(EventKeys::GoToPanel, "Events") : pages->ShowSubView(*eventListView);
    });

    if (ABTests::IsActive(ABTests::SHOW_COLLECTION_EVENTS_IN_LOBBY)) lobbyEventBannerTicker->Initialize({}, {}, {});
    RefreshEventBannerTicker();
    RefreshSetLTOButton();
    // Progress on these events refreshes only the ticker. The button, the list and the set offer
    // wait for UpdateEvents.
    for (auto const key : {EventKeys::CollectionEventProgressGranted, EventKeys::CollectionEventProgressApplied,
                           EventKeys::EarlyEngagementEventProgressApplied, EventKeys::GemBashEventProgressApplied,
                           EventKeys::BingoGoalEventProgressApplied})
        Listen(key, [this] { RefreshEventBannerTicker(); });
}

void HomeView::RefreshEventBannerTicker() {
    if (lobbyEventBannerTicker->Initialized()) lobbyEventBannerTicker->Refresh();
}

void HomeView::UpdateEvents() {
    eventButton->UpdateEventList();
    eventListView->RequestEventListUpdate();
    RefreshEventBannerTicker();
    RefreshSetLTOButton();
}

void HomeView::RefreshSetLTOButton() {
    auto const set = SetLtoStore::GetActive();
    // Without an active set the tracker is never built. A completed set keeps its button only if
    // the setting says so: complete with the setting off hides it, incomplete shows it whatever
    // the setting.
    bool const shown = set && (!Model::SetLtoProgressTracker(set).IsComplete() ||
                               SettingsStore::GetBool(Model::Settings::SET_LTO_LOBBY_KEEP_OFFER_ICON_ON_COMPLETE));
    if (!shown) return setLTOButton->Hide();
    // The action keeps its own copy of the set, but looks up the event at the tap. If the set has
    // no active event by then, the tap does nothing.
    setLTOButton->SetAction([set] {
        if (auto const event = Model::SetLtoProgressTracker(set).ActiveEvent())
            EventManager::Trigger(EventKeys::ShowEventView, {event, EventViewData::LocationContext::SetLTOButton});
    });
    setLTOButton->Show();
}

void HomeView::ShowEventView(EventViewData const& data) {
    // AsCollectionEvent gives null for other kinds of event, hence the check before Type. The
    // leaderboard service is told of an expert event before the page is filled.
    if (auto const event = data.Evnt->AsCollectionEvent(); event && event->Type() == LiveCollectionEvent::Types::Expert)
        ExpertEventLeaderboardService::PrepareForEventView(event->Reference());
    // One page object serves all events, so it leaves the stack before it is filled with the new
    // one.
    pages->TakeOut(*eventView);
    auto const progress = data.Evnt->Progress();
    // Read this before SetIntroduced below. Afterwards Introduced is set, and the page would never
    // be told that this is the first showing.
    bool const firstTime = !progress->Introduced;
    progress->SetIntroduced();
    progress->SetEventPageLastViewedTime(QzoSystemTime::Now());
    // The location is copied because data is only a reference and the callback runs later. On
    // closing, the page goes first, then the tutorial hears of it, and last the player returns to
    // the events tab if he came from there and the tab is still in use.
    eventView->Initialize(data, firstTime, [this, location = data.LocationOpenedFrom] {
        CloseSubView();
        FTUEManager::Trigger(Model::FTUE::Trigger::EventPanelDismissed, *Quizora::User);
        if (location == EventViewData::LocationContext::EventTab && EventsHaveATab())
            EventManager::Trigger(EventKeys::GoToPanel, "Events");
    });
    pages->ShowSubView(*eventView);
}
