// What travels on the bus with rivalries.
#pragma once
#include "core/Callback.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "events/rivals/ActiveRivalry.h"
#include "rewards/GrantedRewards.h"

// The bounty travels along because the stake is taken on arrival, not when the search starts.
struct RivalMatchmakingResult {
    RivalOpponentData OpponentData;
    RivalEventHelper::TeamColor UserTeamColor{};
    RivalEventHelper::GeneratedBounty Bounty;
};

struct RivalEventRewardsModalData {
    ::ActiveRivalry ActiveRivalry;
    // Called later, so the rivalry above still shows the state before settlement.
    std::function<GrantedRewards()> GrantRewardIfApplicableAndUpdateEventState;
    Callback OnClose;
};
