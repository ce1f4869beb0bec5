/*
 * Fills the season pass's panel on the page of live events, with one button to open the pass and
 * one to buy its premium track. Initialize finds the player's pass by way of the event's row, and
 * both buttons trigger an event that names the event page as the place the player came from.
 */
#include "events/battlepass/screens/panel/BattlePassEventView.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "events/LiveDynamicEvent.h"
#include "events/battlepass/BattlePassEvents.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<View::BattlePassEventView> {
    using Base = BasicEventPanel;
    static constexpr std::string_view name = "BattlePassEventView";
    static constexpr FieldList fields{Member<&View::BattlePassEventView::panelButton>,
                                      Member<&View::BattlePassEventView::goButton>};
};
template struct Registered<View::BattlePassEventView>;

void View::BattlePassEventView::Initialize(std::shared_ptr<IEvent> const& evnt, EventView&, JButton&, bool,
                                           Callback onIntroComplete) {
    using QuizoraLogger::LocationContext;
    SafeInvoke(onIntroComplete);
    auto const event = evnt->AsDynamicEvent();
    auto const row = event ? BattlePassEvents::Of(*event) : nullptr;
    auto const pass = row ? Model::PlayerBattlePassStore::Find(*row) : std::nullopt;
    panelButton->SetAction(EventManager::Action(EventKeys::OpenBattlePassPanel, LocationContext::EventPage));
    // Each lookup may come up empty, and then the button stays: it hides only for a pass that is
    // found and has its paid track.
    goButton->Owner().SetActive(!pass || !pass->HasUnlockedPaidRewardTrack);
    goButton->SetAction(EventManager::Action(EventKeys::PurchaseBattlePassPremium, LocationContext::EventPage));
}
