/*
 * Gathers grants through Append, which leaves bonuses out; Take hands over the sum and leaves an
 * empty one behind.
 */
#include "rewards/LateRewards.h"

#include "services/authentication/SamePlayer.h"

namespace {
struct UnseenRewards {
    GrantedRewards Granted;
};
}

void LateRewards::Add(GrantedRewards const& granted) { StateOfPlayer<UnseenRewards>().Granted.Append(granted); }

GrantedRewards LateRewards::Take() { return std::exchange(StateOfPlayer<UnseenRewards>().Granted, {}); }
