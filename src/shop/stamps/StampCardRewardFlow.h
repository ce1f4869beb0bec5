// What a purchase does to the stamp cards. Stamps and their rewards are stored first, and shown afterwards.
#pragma once
#include "core/flow/keys/ShopKeys.h"
#include "rewards/GrantedRewards.h"
#include "shop/stamps/PlayerStampCard.h"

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

// Completes when all is shown and full cards are renewed, and also when stamping has failed.
void OnPurchaseSuccess(Model::Purchase const& purchase, Callback onComplete);

}
