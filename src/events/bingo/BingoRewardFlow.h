// Pays what the player has reached on his bingo card: each completed goal, and the card once it has enough bingos.
#pragma once
#include "events/EventFwd.h"
#include "rewards/GrantedRewards.h"

namespace Model {
class User;
}

namespace BingoRewardFlow {

struct Claimed {
    std::vector<GrantedRewards> Goals;
    std::optional<GrantedRewards> Card;
};

// The next card begins at once, so ask what the old one looked like before.
Claimed ClaimRewards(Model::User& user);
// All that is left when the event has ended. Its card counts nothing from then on.
GrantedRewards PayOnceEnded(IEvent& event, Model::User& user);

}
