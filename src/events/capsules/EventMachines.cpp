/*
 * Connects a live event with its capsule machine: tells whether the machine can be used, and pays
 * the reward still owed for an emptied one. Both ways start from the machine reference in the
 * event's row; the payment itself is left to the machine's puller.
 */
#include "events/capsules/EventMachines.h"

#include "events/LiveDynamicEvent.h"
#include "events/capsules/VedodovurMachinePuller.h"
#include "player/PlayerStats.h"

namespace {

VedodovurMachineStore::Row MachineOf(IEvent const& event) {
    // The cast is unchecked, so the event must really be a LiveDynamicEvent.
    return VedodovurMachineStore::Get(static_cast<LiveDynamicEvent const&>(event).Row().VedodovurEventMachineReference);
}

bool IsUnpaid(PlayerVedodovurMachine const& machine) {
    auto const& capsules = machine.State().LastRewardSegment;
    // With 20 items in the pool, the 20th claim makes the machine empty. The test for more than 0
    // keeps an untouched machine with an empty pool from being paid.
    return machine.NumCapsulesDrawn() > 0 && !machine.HasMachineCompleteRewardBeenClaimed() && capsules &&
           machine.NumCapsulesDrawn() >= std::ssize(capsules->GetAllGiftBoxItemsInPool());
}

}

bool EventMachines::IsReady(IEvent const& event) {
    auto const machine = MachineOf(event);
    return machine && !machine->AssetBundleNeedsToDownloadOrLoad();
}

GrantedRewards EventMachines::PayIfEmptied(IEvent& event, Model::User& user) {
    auto const row = MachineOf(event);
    auto* const store = PlayerVedodovurMachineStore::Instance();
    // The order matters: there is no store before loading, and only a loaded one returns a machine
    // that can be dereferenced.
    if (!row || !store || !IsUnpaid(*store->GetMachine(row, *PlayerStats::GetUserInstance()))) return {};
    auto const machine = VedodovurMachinePullerFactory::GetEventVedodovurMachinePullerForGameplay(
        row->Reference, event.shared_from_this());
    return machine->ClaimMachineCompleteReward(user, machine->InitialBet()).value_or(GrantedRewards());
}
