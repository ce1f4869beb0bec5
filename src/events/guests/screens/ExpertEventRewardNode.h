// A reward on the bar of an expert event. A tick takes the place of its amount once it is earned.
#pragma once
#include "events/collection/records/CollectionRewards.h"
#include "rewards/screens/items/ItemAmountDisplay.h"

namespace View::ExpertEvent {

// How the amount of a reward is written.
ItemAmountDisplay::Properties TextOfReward(Model::CollectionRewardTier const& tier);

class ExpertEventRewardNode : public Component {
public:
    void Initialize(Model::CollectionRewardTier const& tier, bool alreadyEarned);
    void SetEarned(bool isEarned);
    void SetUnearned() { SetEarned(false); }
    void AnimateRewardAndSetGranted(GrantedRewards& allGrantedRewards, Callback onComplete);

    int RewardBucket() const { return rewardTier.Bucket; }
    int RewardBasePoints() const { return rewardTier.BasePoints; }

private:
    friend struct Describe<ExpertEventRewardNode>;

    Ref<ItemAmountDisplay> itemDisplay;
    Ref<SceneObject> rewardContainer;
    Ref<SceneObject> rewardAmountObject;
    Ref<SceneObject> checkMark;

    Model::CollectionRewardTier rewardTier;
};

}
