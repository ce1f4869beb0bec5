/*
 * Runs the page of an experdition: it lists the missions and passes the player's decisions to the
 * logic instance. An action first changes the logic, then raises a flag, and LateUpdate rebuilds
 * the whole list from the logic. While experts are being chosen or a claimed mission is leaving,
 * rebuilding is blocked, and the ends of those flows have to unblock it. Dialogs are opened
 * through events and answer through callbacks tied to the life of the panel.
 */
#include "events/experditions/screens/EventExperditionPanel.h"

#include "app/Quizora.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/time/QzoSystemTime.h"
#include "events/experditions/ExperditionReports.h"
#include "events/experditions/screens/ExperditionMissionEntry.h"
#include "lobby/stages/records/Stage.h"
#include "player/User.h"
#include "rewards/RewardPayloads.h"
#include "shop/store/OutOfCurrencyModalData.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/dialogs/ConfirmationModalData.h"
#include "ui/format/TextFormatter.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

template <> struct Describe<View::EventExperditionPanel> {
    using Base = BasicEventPanel;
    using Self = View::EventExperditionPanel;
    static constexpr std::string_view name = "EventExperditionPanel";
    static constexpr FieldList fields{Member<&Self::missionInstantiator>, Member<&Self::rayBlocker>,
                                      Member<&Self::ticketWalletText>, Member<&Self::ticketWalletIcon>};
};
template struct Registered<View::EventExperditionPanel>;

namespace View {

void EventExperditionPanel::Initialize(std::shared_ptr<IEvent> const& evnt, EventView&, JButton& infoButton, bool,
                                       Callback) {
    SetupInfo(infoButton, evnt);
    // The dialogs receive this as their help action. It presses the page's own info button, so
    // help leads to the same place from everywhere.
    help = WhileAlive(*this, [button = Ref(infoButton)] { button->InvokeAction(); });
    // An event of another kind gives null here, and logic then stays null. OnShown, LateUpdate and
    // WatchExpiry test for that; the remaining methods are reached only from a list that was built
    // with logic.
    auto const event = std::dynamic_pointer_cast<LiveCollectionEvent>(evnt);
    auto const made =
        event ? ExperditionLogicInstance::CreateLogicInstanceForExperditionEvent(event, *Quizora::User) : std::nullopt;
    logic = made ? std::make_shared<ExperditionLogicInstance>(*made) : nullptr;
    if (logic && event->CollectionPointIcon()) ticketWalletIcon->SetSprite(event->CollectionPointIcon());
    // Polling is needed because a mission can run out of time without anything the player does.
    Waiting::Every(*this, 1, [this] { WatchExpiry(); });
}

void EventExperditionPanel::OnShown() {
    if (!logic) return;
    QuizoraLogger::ExperditionEventEnter(*logic->CollectionEvent());
    // The page may have been left while a claimed mission slid out of the list.
    UnblockViewUpdates();
}

// Several requests in one frame make one update.
void EventExperditionPanel::LateUpdate() {
    // The flag is cleared last, and only if the first two tests pass. A request made while updates
    // are blocked therefore stays pending and is served after unblocking.
    if (logic && !viewUpdatesBlocked && std::exchange(pendingViewUpdate, false)) UpdateView();
}

// A mission that can no longer end in time leaves the list.
void EventExperditionPanel::WatchExpiry() {
    // Compares what can be listed now with what was last drawn: 3 missions against 4 rows asks for
    // an update, equal numbers do not. A hidden page is left alone.
    if (logic && !viewUpdatesBlocked && Owner().ActiveInHierarchy() && logic->CountMissions() < std::ssize(missions))
        RequestViewUpdate();
}

void EventExperditionPanel::UpdateView() {
    missions = logic->GetMissions();
    // Lower rarities come first. The sort is stable, so missions of equal rarity keep the order
    // the logic gave them.
    std::ranges::stable_sort(missions, {}, &ExperditionMissionViewData::Rarity);
    ticketWalletText->SetText(TextFormatter::Cash(logic->GetAvailableTickets()));
    UpdateMissionList();
    EventManager::Trigger(EventKeys::EventViewInfoSectionUpdateActionButton);
    // Claim switches the blocker on, and it goes off here, once the list no longer holds the
    // claimed row.
    rayBlocker->SetActive(false);
    // The callback holds its own shared pointer to the logic, so it still works if the panel is
    // gone when it is called.
    if (missions.empty())
        SayThatItIsOver(
            "experditions.event_ended_modal", [logic = logic] { logic->EndExperdition(); },
            logic->HasAnyoneSetOut() ? "" : "experditions.too_late.title");
}

void EventExperditionPanel::UpdateMissionList() {
    missionInstantiator->DestroyAllObjects();
    int index = 0;
    for (auto const& mission : missions) {
        std::string const& reference = mission.PlayerMissionReference;
        // The callbacks copy the mission or its reference. Pointing into the missions vector would
        // fail, since the next UpdateView replaces its contents. The index lets each row delay its
        // animation by its place.
        missionInstantiator->InstantiateOneOfMany<ExperditionMissionEntry>()->Initialize(
            mission, index++,
            {.Claim = [this, reference] { Claim(reference); },
             .SendExperts = [this, mission] { OpenExpertPickerModal(mission); },
             .GetTickets = [this] { GetTickets(); },
             .Info = [this, mission] { OpenMissionInfoModal(mission); },
             .RequestViewUpdate = [this] { RequestViewUpdate(); }},
            logic->CanAffordMission(reference));
    }
}

void EventExperditionPanel::GetTickets() {
    // Nothing happens if no unlocked stage is affected by the event.
    if (auto const stage = logic->CollectionEvent()->HighestUnlockedAffectedStage(Quizora::User->Level))
        EventManager::Trigger(EventKeys::ShowStageViewWithSpecificFocus, stage->Reference);
}

// The list waits until the player has chosen, also when the time for the last mission runs out meanwhile.
void EventExperditionPanel::OpenExpertPickerModal(ExperditionMissionViewData const& mission) {
    viewUpdatesBlocked = true;
    // The picker answers with the chosen experts, or with an empty list when it is closed without
    // a choice. Both answers have to end in UnblockViewUpdates, or the list would stand still.
    auto const send = WhileAlive(
        *this, [this, reference = mission.PlayerMissionReference](std::vector<ExpertStore::Row> const& experts) {
            // An empty list stops the test early, so the logic is not asked to start a mission
            // without experts.
            if (experts.empty() || logic->StartMissionAndConsumeTickets(reference, experts, QzoSystemTime::Now()))
                return UnblockViewUpdates();
            // The start was refused. Updates stay blocked until the player has confirmed the
            // message.
            EventManager::Trigger(EventKeys::ShowConfirmationModal,
                                  ConfirmationModalData::Saying("experditions.too_late",
                                                                WhileAlive(*this, [this] { UnblockViewUpdates(); })));
        });
    EventManager::Trigger(EventKeys::ShowExperditionChooseExpertModal, {logic, mission, help, send});
}

void EventExperditionPanel::UnblockViewUpdates() {
    viewUpdatesBlocked = false;
    // Unblocking always asks for an update, as the missions may have changed in the meantime.
    RequestViewUpdate();
}

void EventExperditionPanel::OpenMissionInfoModal(ExperditionMissionViewData const& mission) {
    // Updates go on while this dialog is open and may replace the row, so the answer identifies
    // the mission by a copied reference.
    EventManager::Trigger(
        EventKeys::ShowExperditionMissionInfoModal,
        {logic, mission, help, WhileAlive(*this, [this, reference = mission.PlayerMissionReference](int cost) {
             TrySpeedingUpExperdition(reference, cost);
         })});
}

// Whatever else is refused, the list shows why: the mission is no longer under way.
void EventExperditionPanel::TrySpeedingUpExperdition(std::string const& mission, int cost) {
    // Two refusals are told apart. With a cost of 30 and a balance of 20, the player is told that
    // currency is lacking; with a balance of 50, the mission itself was refused and the update
    // below is the only answer.
    if (!logic->CompleteMissionAndConsumeHardCurrency(mission, cost) &&
        !Quizora::User->CanAfford(ItemStore::HARD_CURRENCY, cost))
        EventManager::Trigger(EventKeys::ShowOutOfCurrencyModal,
                              OutOfCurrencyModalData::GetDataForCurrencyCost(ItemStore::HARD_CURRENCY,
                                                                             OutOfCurrencyContext::ExpertCooldown,
                                                                             "mission_rush_spend"));
    RequestViewUpdate();
}

// Claiming.

void EventExperditionPanel::Claim(std::string const& mission) {
    auto const granted = logic->ClaimMissionAndGrantRewards(mission);
    // A refused claim means that the list is out of date, so it is drawn again without a modal.
    if (!granted) return RequestViewUpdate();
    // Without the block, a rebuild could destroy the claimed row before it has slid out.
    viewUpdatesBlocked = true;
    Callback const unblock = WhileAlive(*this, [this] { UnblockViewUpdates(); });
    EventManager::Trigger(EventKeys::ShowItemClaimModal,
                          {.Title = TranslationStore::GetText("item_claim_modal.experditions.title"),
                           .GrantedRewards = *granted,
                           .OnComplete = WhileAlive(*this, [this, mission, unblock] {
                               // The blocker goes on before the slide starts and stays on until
                               // UpdateView has rebuilt the list.
                               rayBlocker->SetActive(true);
                               RemoveFromList(mission, unblock);
                           })});
}

void EventExperditionPanel::RemoveFromList(std::string const& mission, Callback const& onComplete) {
    // The row is searched by its mission's reference, and objects that are gone or are no mission
    // entries are passed over.
    for (auto const& row : missionInstantiator->InstantiatedObjects()) {
        auto* const entry = row ? row->Get<ExperditionMissionEntry>() : nullptr;
        if (entry && entry->MissionReference() == mission) return entry->AnimateSlidingOutOfList(onComplete);
    }
    // With no row to animate, the callback still has to run, because it is what unblocks the
    // updates.
    onComplete();
}

}
