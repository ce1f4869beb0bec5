#include "rewards/LateRewards.h"

#include "engine/frame/RunState.h"

namespace {
struct UnseenRewards {
    GrantedRewards Granted;
};
}

void LateRewards::Add(GrantedRewards const& granted) { RunState<UnseenRewards>().Granted.Append(granted); }

GrantedRewards LateRewards::Take() { return std::exchange(RunState<UnseenRewards>().Granted, {}); }
