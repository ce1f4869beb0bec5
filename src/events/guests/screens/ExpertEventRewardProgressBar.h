// The bar of an expert event: how far the player is in the current bucket, with its last reward at the end and the
// others as marks on the way. While points arrive the page leads it from reward to reward.
#pragma once
#include "events/guests/ExpertEventHelper.h"
#include "events/guests/screens/ExpertEventRewardNode.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

class Image;
class ProgressBar;
class Text;

namespace View::ExpertEvent {

class ExpertEventRewardProgressBar : public Component {
public:
    using Tier = Model::CollectionRewardTier;

    void Initialize(std::shared_ptr<LiveCollectionEvent> event, std::shared_ptr<Sprite const> eventIcon);
    // As it is stored.
    void UpdateState();

    void AnimateProgressBarToProgress(int currentEventProgress, int pointsToAdd, float animTime, float delay,
                                      Callback onComplete);
    void SetRewardProgressTextToReward(Tier const& tier, bool isPlayerFinishedEvent);
    void AnimateRewardForTier(Tier const& tier, GrantedRewards& granted, Callback onComplete);
    // The guest has come: he gets the whole screen.
    void AnimateNewExpertGrant(Tier const& tier, GrantedRewards& granted, Callback onComplete);
    void ResetProgressBarForNextTier(int maxRewardBasePoints, int bucket, Callback onComplete);

private:
    friend struct Describe<ExpertEventRewardProgressBar>;

    void CreateRewardNodes();
    void SetupFinalRewardForBucket(int bucket);
    void SetupRewardNodesForBucket(int bucket);
    void SetupProgressBar(int maxRewardBasePoints);
    void SetRewardProgressTextForCurrentReward();
    void SetupRewardProgressText(int collected);
    void UpdateProgressBar(float barValue, float eventProgress);
    void ResetNodesToUnearnedForBucket(int bucket);

    // With marks, each stretch between two of them is equally long.
    float ConvertEventProgressToProgressBarValue(float eventProgress) const;
    float RewardTierAsBarProgress(std::size_t index) const;

    Ref<ProgressBar> progressBar;
    Ref<Image> progressBarIcon;
    Ref<SceneObject> progressBarLayoutRect;
    Ref<Text> totalRewardProgressText;
    Ref<SceneObject> finalRewardNodeObject;
    Ref<SceneObject> finalRewardIconContainer;
    Ref<ItemAmountDisplay> finalRewardItemAmountDisplay;
    Ref<Utilities::MultiPrefabInstantiator> rewardNode;

    std::shared_ptr<LiveCollectionEvent> evnt;
    std::vector<Tier> rewardTiers; // of all buckets, as they are paid
    std::vector<Ref<ExpertEventRewardNode>> rewardNodes;
    std::vector<Tier> currentBucketRewardTiers;
};

}
