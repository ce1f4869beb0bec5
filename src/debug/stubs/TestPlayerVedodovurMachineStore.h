// The player's capsule machines in memory alone, for tests of a machine that need no player.
#pragma once
#include "events/capsules/PlayerVedodovurMachineStore.h"

#include <map>

class TestPlayerVedodovurMachineStore final : public IPlayerVedodovurMachineStore {
public:
    using Entries = std::map<std::string, std::shared_ptr<PlayerVedodovurMachine>>;

    explicit TestPlayerVedodovurMachineStore(Entries given = {})
        : entries(std::move(given)) {}

    // One that was never written is made anew at each call.
    std::shared_ptr<PlayerVedodovurMachine> GetMachine(PlayerVedodovurMachine::Machine const& machine,
                                                       PlayerStats const& playerStats) override {
        auto const entry = entries.find(machine->Reference);
        return entry != entries.end() ? entry->second : std::make_shared<PlayerVedodovurMachine>(machine, playerStats);
    }
    void WriteMachine(std::shared_ptr<PlayerVedodovurMachine> const& playerMachine) override {
        entries[playerMachine->MachineModel()->Reference] = playerMachine;
    }

private:
    Entries entries;
};
