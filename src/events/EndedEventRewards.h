// An event may end before the player is back on its page, in the middle of a match for one. What he had reached is his
// all the same. Each kind says in its row of EventKinds how it pays.
#pragma once
#include "events/EventFwd.h"
#include "rewards/GrantedRewards.h"

namespace Model {
class User;
}

struct EndedEventRewards {
    LiveEvents Events; // those that still owed something
    GrantedRewards Granted;

    // Pays for every event that has ended and is still in the data, which is a year. Without the server's time nothing
    // has ended yet. Call it before the player's tiers move, which changes what the events pay.
    static EndedEventRewards Claim(Model::User& user);
};
