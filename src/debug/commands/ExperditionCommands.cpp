// Missions of experts.
#include "app/Quizora.h"
#include "debug/commands/CommandTables.h"
#include "debug/commands/EventCommands.h"
#include "events/experditions/ExperditionLogicInstance.h"
#include "events/experditions/PlayerExperdition.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "player/User.h"

namespace ConsoleCommands {
namespace {

using Missions = std::vector<ExperditionMissionViewData>;
using States = ExperditionMissionViewData::States;

// Does something to the first mission in that state, if an experdition runs that has one.
template <class Action> void WithFirstMission(States state, Action action) {
    // Only the first running experdition is used, even if several are active.
    auto const running =
        EventService::GetAllActiveCampaignCollectionEventsOfType(Model::CollectionEvent::Types::Experdition);
    if (running.empty()) return;
    auto logic = ExperditionLogicInstance::CreateLogicInstanceForExperditionEvent(running.front(), *Quizora::User);
    if (!logic) return;
    // Keeps the list in a local variable for the whole call, because the action receives a
    // reference to one of its elements while it changes the state behind it.
    Missions const missions = logic->GetMissions();
    // Compares the State member of each mission, so the first match in the order of GetMissions
    // wins. Without a match the command does nothing and says nothing.
    auto const mission = std::ranges::find(missions, state, &ExperditionMissionViewData::State);
    if (mission != missions.end()) action(*logic, *mission);
}

// Fills the slots, grants the tickets, then starts the mission, in that order, so a mission that
// cannot be staffed costs and grants nothing.
void StartMission(ExperditionLogicInstance& logic, ExperditionMissionViewData const& mission) {
    ExperditionLogicInstance::Experts experts;
    // Takes assignable experts in store order until the slots are full: with 2 slots and a first
    // expert who is not assignable, the second and third go if both are free. std::ssize keeps the
    // comparison signed.
    for (auto const& owned : PlayerExpertStore::All())
        if (std::ssize(experts) < mission.NumExpertSlots && logic.ExpertIsAssignable(*owned->Expert()))
            experts.push_back(owned->Expert());
    if (std::ssize(experts) < mission.NumExpertSlots) return;
    // The tickets are the event's own points, so adding TicketCost first covers what the start
    // consumes: a mission for 30 gets 30 and spends 30.
    EventAddProgress(logic.CollectionEvent()->Reference(), mission.TicketCost);
    logic.StartMissionAndConsumeTickets(mission.PlayerMissionReference, experts, QzoSystemTime::Now(), true);
}

// Works from the saved experdition, so without one nothing is reset and the scene is not reloaded.
void ResetExperdition() {
    auto const saved = EventPlayerExperditionStore::GetSavedExperdition();
    if (!saved) return;
    // Needs the saved reference, so it runs before the saved experdition is cleared.
    EventProgressReset(saved->Reference);
    EventPlayerExperditionStore::ClearSavedExperdition();
    // Covers all the player's experts, not just those sent out by this experdition; a return time
    // left behind would outlive its mission.
    for (auto const& expert : PlayerExpertStore::All()) expert->ClearMissionReturnTime();
    DebugReloadScene();
}

}

ConsoleTable ExperditionCommands() {
    static ConsoleCommand const commands[]{
        {"ExperditionEventStartFirstEligibleMission", "",
         "Finds the active experdition event and starts the first `Ready` mission. Automatically grants and consumes "
         "the correct number of tickets. Automatically assigns the first n experts available, without validating if "
         "they qualify. Command will fail if no experts are available or there are no `Ready` missions.",
         [] { WithFirstMission(States::Ready, StartMission); }},
        {"ExperditionEventClaimFirstClaimableMission", "",
         "Finds the active experditionFinds the active experdition event and completes the first in-progress mission "
         "by paying the rush cost.",
         [] {
             // Looks for missions that are Claimable; those still InProgress are passed over, and
             // no currency is involved.
             WithFirstMission(States::Claimable, [](auto& logic, auto const& mission) {
                 logic.ClaimMissionAndGrantRewards(mission.PlayerMissionReference);
             });
         }},
        {"ExperditionEventReset", "",
         "Resets all experdition *event* savedata and returns all experts that are on missions. Reloads the scene.",
         ResetExperdition},
        {"ExperditionEventCompleteFirstEligibleMission", "", "Finds the active experdition event and completes it.",
         [] {
             // It costs nothing: the price is given before it is taken.
             WithFirstMission(States::InProgress, [](auto& logic, auto const& mission) {
                 // UnsafeGrant takes a pointer to the data, so it gets a local copy and cannot
                 // alter the shared one through it.
                 auto data = transactionData;
                 // Read once and used for both the grant and the payment, so the two amounts match
                 // even if the cost would differ on a second call.
                 int const price = logic.HardCurrencyCostToSpeedUpMission(mission.PlayerMissionReference);
                 Quizora::User->UnsafeGrant(ItemStore::HARD_CURRENCY, &data, price, true);
                 logic.CompleteMissionAndConsumeHardCurrency(mission.PlayerMissionReference, price);
             });
         }},
    };
    return commands;
}

}
