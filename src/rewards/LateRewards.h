// Rewards that the player was paid while he could not look, such as those of an offer that has ended. The lobby shows
// them when it greets him next.
#pragma once
#include "rewards/GrantedRewards.h"

namespace LateRewards {

void Add(GrantedRewards const& granted);
// All that has come together, once.
GrantedRewards Take();

}
