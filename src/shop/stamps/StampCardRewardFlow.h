// What a purchase does to the stamp cards. Stamps and their rewards are stored first, and shown afterwards.
#pragma once
#include "core/flow/keys/ShopKeys.h"
#include "rewards/GrantedRewards.h"
#include "shop/stamps/PlayerStampCard.h"

struct PurchaseGrant;

using PaidMilestones = std::vector<std::pair<Model::RewardTrackMilestone, GrantedRewards>>;

// What travels with EventKeys::ShowStampCardProgression.
struct View::StampCardProgressionViewData {
    Model::PlayerStampCard PlayerData; // stamped, but not yet observed
    int InitialBonusReward = 0;
    Callback OnComplete;
    PaidMilestones Rewards;
};

namespace Model::StampCardRewardGranter {

PaidMilestones ClaimAllUnclaimedStampCardRewards(PlayerStampCard card);

}

namespace StampCardRewardFlow {

// In the purchase's transaction. The buyer sees each card stamped after the reveal; then full cards are renewed.
void OnPurchaseSuccess(PurchaseGrant& grant);

}
