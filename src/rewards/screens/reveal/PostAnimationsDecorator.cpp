/*
 * Lets the decorated sequencer fill the queue first, then appends one post-reward step for all
 * grants combined, and a gift box follow-up if that combination holds a box.
 */
#include "rewards/screens/reveal/PostAnimationsDecorator.h"

#include "rewards/screens/reveal/RewardAnimationSequencer.h"

ActionQueue PostAnimationsDecorator::SequenceAnimation() {
    ActionQueue queue = decorateSequencer ? decorateSequencer->SequenceAnimation() : ActionQueue();
    GrantedRewards const all = GetAllGrantedRewardsCombined();
    // Captured by copy, as the local grant is gone when the step runs.
    queue.Enqueue([all](Callback resume) { RewardAnimationSequencer::PlayPostAnimations(all, resume); });
    if (!all.GiftBoxRewards.empty()) queue.EnqueueImmediateConsuming(&RewardAnimationSequencer::AnimatePostGiftBox);
    return queue;
}

GrantedRewards PostAnimationsDecorator::GetAllGrantedRewardsCombined() const {
    GrantedRewards all;
    for (GrantedRewards const& grant : grantedRewardsOrder) all.Append(grant);
    return all;
}
