// Chooses how one reward of a grant is shown, and asks the scene for it. Where no scene listens, everything completes
// at once.
#pragma once
#include "rewards/RewardPayloads.h"

namespace RewardAnimationSequencer {
// A gift box calls `onGiftBox` in place of `onComplete`, when there is one.
void AnimateReward(std::optional<Model::ItemAmount> const& reward, GrantedRewards& fullGrant, Ref<SceneObject> source,
                   Callback onComplete, Callback onGiftBox = {}, float speedMultiplier = 1);

void AnimateSimpleItem(Model::ItemAmount const& reward, GrantedRewards& fullGrant, Ref<SceneObject> source,
                       float speedMultiplier, Callback onComplete);
// Takes the cards that it shows out of the full grant.
void AnimateRandomCardReward(Model::ItemAmount const& reward, GrantedRewards& fullGrant, Ref<SceneObject> source,
                             Callback onComplete);
void ConsumeDiceAndShowRollModal(Callback onComplete);

// What a grant may bring along, such as a legendary expert. The top bar shows what the player owns from here on.
void PlayPostAnimations(GrantedRewards const& fullGrant, Callback onComplete, std::function<void(bool)> doBefore = {});
void AnimatePostGiftBox();
// Opens its boxes, which then bring that along.
void ShowBoxesAndPostRewards(GrantedRewards const& fullGrant, Callback onComplete);

// Trigger their event; without a listener they close at once.
void ShowObtainRewardsView(View::ObtainRewardsViewData const& data);
void ShowBoxOpenView(BoxOpenViewData const& data);
}
