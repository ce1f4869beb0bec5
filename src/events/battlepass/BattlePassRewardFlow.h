// The prizes of a battle pass and its premium track. What is granted here is stored at once; screens only show it.
#pragma once
#include "events/battlepass/PlayerBattlePass.h"
#include "rewards/GrantedRewards.h"

struct PurchaseGrant;

namespace BattlePassRewardFlow {

// Everything reached and not yet collected, in one transaction. Each entry is one prize.
std::vector<GrantedRewards> CollectRewards(Model::BattlePassEvent const& pass, Model::User& user);

// Both ask the shop to sell the premium track, unless the player has it or the season is over.
void AttemptPurchasePremiumRewards(Model::BattlePassEvent const& pass);
void AttemptPurchasePremiumRewardsWithProgress(Model::BattlePassEvent const& pass);

// The row in the table of what follows from a purchase: unlocks the track of the pass that runs, and adds the points
// that were bought with it. Without such a pass the payment waits for the next one.
void UnlockPaidRewardTrack(PurchaseGrant& grant);

}
