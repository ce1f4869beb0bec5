// The machines of stages and of live events, and how a game with them begins.
#include "app/Quizora.h"
#include "data/settings/SettingsStore.h"
#include "events/LiveDynamicEvent.h"
#include "events/capsules/VedodovurMachinePuller.h"
#include "events/capsules/records/StageVedodovurMachine.h"
#include "lobby/stages/records/Stage.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/RewardScaler.h"

namespace {

// Stage and event machines send the same event class. The event reference beside it tells them
// apart: the stage's reference for one, the live event's for the other.
constexpr char const* machineEventClass = "vedodovur_event";

}

// Unlike the event machine, this one does not look at when the player was last here: the cost
// segment is updated whenever the puller is made, and the reward segment is left as the record has
// it.
StageVedodovurMachinePuller::StageVedodovurMachinePuller(IPlayerVedodovurMachineStore& store,
                                                         std::shared_ptr<PlayerVedodovurMachine> vedodovurMachine,
                                                         std::unique_ptr<IVedodovurMachineBetScaler> betScaler,
                                                         int scalingIndex, Model::Stage const& stage)
    : VedodovurMachinePuller(store, std::move(vedodovurMachine), std::move(betScaler),
                             SettingsStore::GetBool(Model::Settings::VEDODOVUR_DISCOUNT_ACTIVE_ON_STAGES), scalingIndex)
    , stageReference(stage.Reference) {
    // The parameter vedodovurMachine was moved into the base and is null by now, so the record has
    // to be reached through PlayerMachine().
    PlayerMachine()->UpdateLastUseTimeToNow();
    UpdateCostSegment();
}

// Takes the data by value, fills in the copy and returns it. All three overrides go through here,
// so the debit, the credit and the bonus reward of a stage machine name the stage in the same way.
TransactionData StageVedodovurMachinePuller::AddStageInfoToTransactionData(TransactionData data) const {
    data.Data.SetEventClass(machineEventClass).SetEventReference(stageReference);
    return data;
}

TransactionData StageVedodovurMachinePuller::BuildDebitTransactionData(VedodovurCurrentBet const& currentBet) const {
    // The class name before the call is needed: without it the override would call itself without
    // end.
    return AddStageInfoToTransactionData(VedodovurMachinePuller::BuildDebitTransactionData(currentBet));
}

TransactionData StageVedodovurMachinePuller::BuildCreditTransactionData(VedodovurCurrentBet const& currentBet) const {
    return AddStageInfoToTransactionData(VedodovurMachinePuller::BuildCreditTransactionData(currentBet));
}

TransactionData
StageVedodovurMachinePuller::BuildBonusRewardTransactionData(Reward const& reward,
                                                             VedodovurCurrentBet const& currentBet) const {
    return AddStageInfoToTransactionData(VedodovurMachinePuller::BuildBonusRewardTransactionData(reward, currentBet));
}

// Brings prices and capsules up to date once for each run of the event, then marks the machine as
// used.
EventVedodovurMachinePuller::EventVedodovurMachinePuller(IPlayerVedodovurMachineStore& store,
                                                         std::shared_ptr<PlayerVedodovurMachine> vedodovurMachine,
                                                         std::unique_ptr<IVedodovurMachineBetScaler> betScaler,
                                                         int scalingIndex, std::shared_ptr<IEvent> event)
    : VedodovurMachinePuller(store, std::move(vedodovurMachine), std::move(betScaler),
                             SettingsStore::GetBool(Model::Settings::VEDODOVUR_DISCOUNT_ACTIVE_ON_EVENTS), scalingIndex)
    , eventDates(std::move(event)) {
    // Must come before the time of last use is updated, or the test could not find a new run. With
    // a start time of 1000, a last use at 900 updates both segments, while one at 1000 or 1200
    // keeps them, so nothing changes for the player in the middle of a run. The event parameter
    // has been moved from, hence eventDates.
    if (eventDates && PlayerMachine()->State().LastUseTime < eventDates->StartTime()) {
        UpdateCostSegment();
        UpdateRewardSegment();
    }
    // Done for a null event and within a run as well. From now on the last use lies in the present
    // run, and the next puller made during it leaves the segments alone.
    UpdateLastUseTimeToNow();
}

TransactionData EventVedodovurMachinePuller::AddEventInfoToTransactionData(TransactionData data) const {
    // Gives null both for a missing event and for one that is not a LiveDynamicEvent. The data
    // then goes back as the base class built it.
    auto const* const event = dynamic_cast<LiveDynamicEvent const*>(eventDates.get());
    // The event is named only if its row points to this very machine. A machine opened with an
    // event that belongs to another machine keeps its transactions free of that event's reference.
    if (event && event->Row().VedodovurEventMachineReference == MachineModel().Reference)
        data.Data.SetEventClass(machineEventClass).SetEventReference(event->Reference());
    return data;
}

TransactionData EventVedodovurMachinePuller::BuildDebitTransactionData(VedodovurCurrentBet const& currentBet) const {
    return AddEventInfoToTransactionData(VedodovurMachinePuller::BuildDebitTransactionData(currentBet));
}

TransactionData EventVedodovurMachinePuller::BuildCreditTransactionData(VedodovurCurrentBet const& currentBet) const {
    return AddEventInfoToTransactionData(VedodovurMachinePuller::BuildCreditTransactionData(currentBet));
}

TransactionData
EventVedodovurMachinePuller::BuildBonusRewardTransactionData(Reward const& reward,
                                                             VedodovurCurrentBet const& currentBet) const {
    return AddEventInfoToTransactionData(VedodovurMachinePuller::BuildBonusRewardTransactionData(reward, currentBet));
}

namespace VedodovurMachinePullerFactory {
namespace {

// Builds either kind of puller; Place is what its constructor takes last. For a stage that is a
// std::cref, which passes through by value and turns back into a Stage const& without copying the
// stage. For an event it is the shared pointer, which is moved along.
template <class Puller, class Place> std::unique_ptr<VedodovurMachinePuller>
PullerFor(PlayerVedodovurMachine::Machine const& machine, VedodovurMachineBetScaler::Options options, Place place) {
    auto& store = *PlayerVedodovurMachineStore::Instance();
    // Both user pointers are dereferenced here, which is why the player's data has to be loaded
    // first. The puller shares the record that the store returns and keeps a reference to the
    // store itself.
    return std::make_unique<Puller>(store, store.GetMachine(machine, *PlayerStats::GetUserInstance()),
                                    std::make_unique<VedodovurMachineBetScaler>(*Quizora::User, options),
                                    RewardScaler::GetDefaultCurrencyScalingIndex(), std::move(place));
}

}

std::unique_ptr<VedodovurMachinePuller> GetStageVedodovurMachinePullerForGameplay(Model::Stage const& stage) {
    using Setting = Model::Settings;
    // The settings are read at this moment, so a later change reaches only pullers made
    // afterwards. The named options must stay in the order in which Options declares them, or the
    // code does not compile. The stage must have a capsule machine, as its row is used without a
    // check.
    return PullerFor<StageVedodovurMachinePuller>(
        stage.StageVedodovurMachine()->VedodovurMachine(),
        {.BetScalingEnabled = SettingsStore::GetBool(Setting::VEDODOVUR_BET_SCALING_STAGE_VEDODOVUR_ENABLED),
         .UnlockLevel = SettingsStore::GetInt(Setting::VEDODOVUR_BET_SCALING_STAGE_VEDODOVUR_UNLOCK_LEVEL),
         .RememberLastBet = SettingsStore::GetBool(Setting::VEDODOVUR_BET_SCALING_STAGE_VEDODOVUR_REMEMBER_LAST_BET),
         .DefaultBetIndex =
             SettingsStore::GetInt(Setting::VEDODOVUR_BET_SCALING_STAGE_VEDODOVUR_DEFAULT_BET_TIER_INDEX)},
        std::cref(stage));
}

std::unique_ptr<VedodovurMachinePuller> GetEventVedodovurMachinePullerForGameplay(std::string const& machineReference,
                                                                                  std::shared_ptr<IEvent> event) {
    using Setting = Model::Settings;
    // Events have their own four settings, so bet scaling can be on for event machines while it is
    // off for stages, with another unlock level and default bet.
    return PullerFor<EventVedodovurMachinePuller>(
        VedodovurMachineStore::Get(machineReference),
        {.BetScalingEnabled = SettingsStore::GetBool(Setting::VEDODOVUR_BET_SCALING_EVENT_VEDODOVUR_ENABLED),
         .UnlockLevel = SettingsStore::GetInt(Setting::VEDODOVUR_BET_SCALING_EVENT_VEDODOVUR_UNLOCK_LEVEL),
         .RememberLastBet = SettingsStore::GetBool(Setting::VEDODOVUR_BET_SCALING_EVENT_VEDODOVUR_REMEMBER_LAST_BET),
         .DefaultBetIndex =
             SettingsStore::GetInt(Setting::VEDODOVUR_BET_SCALING_EVENT_VEDODOVUR_DEFAULT_BET_TIER_INDEX)},
        std::move(event));
}

}
