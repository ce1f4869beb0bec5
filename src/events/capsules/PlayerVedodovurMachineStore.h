// What the player has drawn from every capsule machine, kept between runs of the game. Each stage's machine has a place
// of its own for good; events share a few places, and the machine that was used longest ago gives way to a new one.
#pragma once
#include "events/capsules/PlayerVedodovurMachine.h"

class IPlayerVedodovurMachineStore {
public:
    virtual ~IPlayerVedodovurMachineStore() = default;

    // The same record until the player's data is read again; one that was never written is made anew at each call.
    virtual std::shared_ptr<PlayerVedodovurMachine> GetMachine(PlayerVedodovurMachine::Machine const& machine,
                                                               PlayerStats const& playerStats) = 0;
    virtual void WriteMachine(std::shared_ptr<PlayerVedodovurMachine> const& playerMachine) = 0;
};

// While nothing is loaded there is no instance; one held from before then answers none and writes nothing.
class PlayerVedodovurMachineStore final : public IPlayerVedodovurMachineStore {
public:
    static void Load(bool force = false);
    static void Unload();
    static bool Loaded() { return Instance() != nullptr; }
    static PlayerVedodovurMachineStore* Instance();

    std::shared_ptr<PlayerVedodovurMachine> GetMachine(PlayerVedodovurMachine::Machine const& machine,
                                                       PlayerStats const& playerStats) override;
    void WriteMachine(std::shared_ptr<PlayerVedodovurMachine> const& playerMachine) override;
};
