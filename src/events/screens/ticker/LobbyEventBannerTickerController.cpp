/*
 * Decides whether the ticker is there at all. Initialize just stores the source of events and the
 * two callbacks; each Refresh then fetches the events, switches the object on or off, reports
 * which it was, and hands the events to the view.
 */
#include "events/screens/ticker/LobbyEventBannerTickerController.h"

#include "data/settings/SettingsStore.h"
#include "events/screens/ticker/LobbyEventBannerTickerView.h"
#include "ui/ScreenKit.h"

template <> struct Describe<LobbyEventBannerTickerController> {
    static constexpr std::string_view name = "LobbyEventBannerTickerController";
    static constexpr FieldList fields{
        Member<&LobbyEventBannerTickerController::view>,
    };
};
template struct Registered<LobbyEventBannerTickerController>;

void LobbyEventBannerTickerController::Initialize(LobbyEventTickerEventFetcher fetcher, Callback shown,
                                                  Callback hidden) {
    eventFetcher = std::move(fetcher);
    onShown = std::move(shown);
    onHidden = std::move(hidden);
    initialized = true;
}

void LobbyEventBannerTickerController::Refresh() {
    LiveEvents const events = eventFetcher.GetEventsToDisplay();
    Owner().SetActive(!events.empty());
    // Runs at every refresh, even when nothing changed, and before the view has its new pages.
    SafeInvoke(events.empty() ? onHidden : onShown);
    if (!events.empty())
        view->Initialize(events, SettingsStore::GetFloat(Model::Settings::EVENT_LOBBY_TICKER_CYCLING_INTERVAL_SECONDS));
}
