// Whoever holds a room's pass plays by other criteria: mostly a longer time limit in place of the short one. As a
// component of the lobby it applies that at once, and again after every purchase.
#pragma once
#include "core/flow/EventListeningBehaviour.h"

namespace Model {

class User;

class LockedStagePaidConditionsFlow : public EventListeningBehaviour {
public:
    // Changes only criteria that are tracked; their clocks run on.
    static void GrantPaidConditionsPerk(User const& user);

    void Initialize();
};

}
