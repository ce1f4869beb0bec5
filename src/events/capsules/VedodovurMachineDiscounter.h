// After each pull a capsule machine may take something off the price of the next one. The longer the player goes
// without, the likelier it becomes.
#pragma once
#include "core/chance/Random.h"
#include "events/capsules/PlayerVedodovurMachine.h"

class VedodovurMachineDiscounter {
public:
    // Its chance is its own: no pull changes what the rules draw next.
    VedodovurMachineDiscounter(std::shared_ptr<PlayerVedodovurMachine> machine, bool discounterActive);

    // True when there is a discount, or a higher one, from now on.
    bool UpdateDiscount() { return UpdateDiscounter(false, false); }
    bool UpdateDiscounter(bool forceDiscountToTrigger, bool forceDiscountToNotTrigger);

private:
    void Succeed();
    void Fail();

    std::shared_ptr<PlayerVedodovurMachine> machine;
    bool discounterActive;
    Random random;
};
