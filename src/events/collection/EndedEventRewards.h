// A collection event may end before the player is back on its page, in the middle of a match for one. The rewards that
// his points had reached are his all the same.
#pragma once
#include "events/EventFwd.h"
#include "rewards/GrantedRewards.h"

namespace Model {
class User;
}

struct EndedEventRewards {
    std::shared_ptr<LiveCollectionEvent> Event;
    GrantedRewards Granted;

    // Grants them; none when nothing was left. Call it before the player's tier moves, which changes the path.
    static std::optional<EndedEventRewards> Claim(Model::User& user);
};
