/*
 * Switches the page between bounty selection, matchmaking and the running duel, with one content
 * active at a time. OnShown picks the phase from the stored rivalry; after that, events on the bus
 * move it on: a confirmed bounty starts the search, its result takes the stake and begins the
 * duel, and time up opens the rewards dialog. Closing that dialog leads back to the selection. The
 * panelActive flag keeps late events from changing a page that is hidden.
 */
#include "events/rivals/screens/RivalEventPanel.h"

#include "app/Quizora.h"
#include "events/LiveDynamicEvent.h"
#include "events/rivals/RivalEventHelper.h"
#include "events/rivals/RivalPayloads.h"
#include "events/rivals/screens/RivalEventBounty.h"
#include "events/rivals/screens/RivalEventPanelActiveRivalry.h"
#include "events/rivals/screens/RivalEventPanelBountySelect.h"
#include "events/rivals/screens/RivalEventPanelMatchmaking.h"
#include "player/User.h"
#include "shop/store/OutOfCurrencyModalData.h"
#include "ui/ScreenKit.h"
#include "ui/dialogs/ConfirmationModalData.h"

template <> struct Describe<RivalEventPanel> {
    using Self = RivalEventPanel;
    static constexpr std::string_view name = "RivalEventPanel";
    static constexpr FieldList fields{Member<&Self::bountySelectContent>, Member<&Self::matchmakingContent>,
                                      Member<&Self::activeRivalryContent>};
};
template struct Registered<RivalEventPanel>;

void RivalEventPanel::Initialize(std::shared_ptr<IEvent> const& evnt, EventView&, JButton& infoButton, bool,
                                 Callback onIntroComplete) {
    rivalEvent = evnt->AsDynamicEvent();
    SetupInfo(infoButton, evnt);
    // This check merely spares the player a pointless search. Nothing is paid yet; the stake is
    // taken in BeginRivalry, which has to cope with a wallet that has shrunk meanwhile.
    Listen(EventKeys::RivalBountyConfirmed, [this](Ref<View::RivalEventBounty> const& chosen) {
        if (Quizora::User->CanAfford(chosen->Bounty.Cost))
            ShowMatchmaking(chosen->Bounty);
        else
            TellOfMissingCoins(chosen->Bounty.Cost);
    });
    Listen(EventKeys::RivalMatchmakingCompleted,
           [this](RivalMatchmakingResult const& result) { BeginRivalry(result); });
    Listen(EventKeys::RivalMatchupTimeUp, [this] {
        // Time can run out while the page is hidden. Nothing is lost then, because OnShown finds
        // the ended rivalry and shows the completion itself.
        if (panelActive) ShowCompletion();
    });
    // No phase is chosen here; that is left to OnShown.
    HideAll();
    SafeInvoke(onIntroComplete);
}

// Also when a page that had covered this one closes.
void RivalEventPanel::OnShown() {
    panelActive = true;
    auto const rivalry = RivalEventHelper::GetActiveRivalry(*rivalEvent);
    if (!rivalry) return ShowBountySelection();
    // A rivalry that exists but no longer runs has ended and still waits to be settled.
    RivalEventHelper::ActiveRivalryInProgress(*rivalEvent) ? ShowActiveRivalry(*rivalry) : ShowCompletion();
}

// Who leaves while an opponent is sought has no duel, and should know.
void RivalEventPanel::OnHidden() {
    panelActive = false;
    // HideAll switches this content off as soon as another phase is shown, so being active means
    // that the search was still on.
    if (matchmakingContent->Owner().ActiveSelf())
        EventManager::Trigger(EventKeys::ShowConfirmationModal,
                              ConfirmationModalData::Saying("rivals_event.search_left", [] {}));
}

void RivalEventPanel::HideAll() {
    bountySelectContent->Owner().SetActive(false);
    matchmakingContent->Owner().SetActive(false);
    activeRivalryContent->Owner().SetActive(false);
    EventManager::Trigger(EventKeys::EventViewInfoSectionUpdateActionButton);
}

void RivalEventPanel::ShowBountySelection() {
    HideAll();
    // The user-facing time can be up before the event itself expires, so new rivalries stop here
    // while running ones may still finish.
    if (rivalEvent->UserFacingTimeRemaining() <= TimeSpan::zero()) return TellThatMatchmakingIsOver();
    bountySelectContent->Owner().SetActive(true);
    bountySelectContent->Initialize(rivalEvent, [this] { TellThatMatchmakingIsOver(); });
}

void RivalEventPanel::ShowMatchmaking(RivalEventHelper::GeneratedBounty const& bounty) {
    HideAll();
    matchmakingContent->Owner().SetActive(true);
    matchmakingContent->Initialize(rivalEvent, bounty);
}

void RivalEventPanel::BeginRivalry(RivalMatchmakingResult const& result) {
    // Here the stake is really taken. An empty result means that nothing was paid, and the lines
    // below find out which of the two reasons it was.
    auto const rivalry = RivalEventHelper::UpdateStateToActiveRivalry(*rivalEvent, *Quizora::User, result.Bounty,
                                                                      result.OpponentData, result.UserTeamColor);
    if (rivalry) return ShowActiveRivalry(*rivalry);
    if (!rivalEvent->IsActive()) return TellThatMatchmakingIsOver();
    // The selection comes back first, so that the player has a page to return to once the dialog
    // about missing coins is closed.
    ShowBountySelection();
    TellOfMissingCoins(result.Bounty.Cost);
}

void RivalEventPanel::ShowActiveRivalry(ActiveRivalry const& rivalry) {
    HideAll();
    activeRivalryContent->Owner().SetActive(true);
    activeRivalryContent->Initialize(rivalEvent, rivalry);
}

void RivalEventPanel::ShowCompletion() {
    HideAll();
    auto const rivalry = RivalEventHelper::GetActiveRivalry(*rivalEvent);
    // Once the reward is granted the state is back at bounty selection, so a repeated call ends up
    // here instead of opening a second dialog.
    if (!rivalry) return ShowBountySelection();
    // Holds the event by shared pointer and doesn't touch the panel, so the reward can still be
    // granted after the page is gone.
    auto const settle = [event = rivalEvent] {
        return RivalEventHelper::GrantRewardIfApplicableAndResetStateToBountySelection(*event, *Quizora::User);
    };
    // The close callback does use the panel, so WhileAlive guards it, and panelActive keeps it
    // from drawing on a hidden page.
    EventManager::Trigger(EventKeys::ShowRivalEventRewardsModal, {*rivalry, settle, WhileAlive(*this, [this] {
                                                                      if (panelActive) ShowBountySelection();
                                                                  })});
}

void RivalEventPanel::TellThatMatchmakingIsOver() {
    if (!panelActive) return;
    // A player who is past the selection may finish his rivalry although matchmaking is over; the
    // notice stops him only once the event has expired.
    if (!rivalEvent->IsExpired() && RivalEventHelper::GetState(*rivalEvent) != RivalEventHelper::State::BountySelect)
        return;
    HideAll();
    // EndEvent is handed over as a callback and isn't run at this point. It captures the event
    // rather than the panel.
    SayThatItIsOver("rivals_event.matchmaking_over_modal",
                    [event = rivalEvent] { RivalEventHelper::EndEvent(*event); });
}

void RivalEventPanel::TellOfMissingCoins(Model::ItemAmount const& cost) const {
    EventManager::Trigger(EventKeys::ShowOutOfCurrencyModal,
                          OutOfCurrencyModalData::GetDataForCurrencyCost(
                              cost.ItemReference, OutOfCurrencyContext::Rivalry, rivalEvent->Reference()));
}
