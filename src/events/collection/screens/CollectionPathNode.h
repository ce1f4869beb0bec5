// One tier on the path of a collection event: its reward and its points until it is reached, and the way to the next.
#pragma once
#include "events/collection/LiveCollectionEvent.h"
#include "events/collection/screens/CatMullRom.h"

class Image;
class Text;
namespace Utilities {
class PrefabInstantiator;
}

class CollectionPathNode : public CatMullRom {
public:
    void Initialize(LiveCollectionEvent const& event, Model::CollectionRewardTier const& tier, int cycle,
                    float covered);
    void SetReached(bool reached);
    // Shows the reward as it leaves the grant. A gift box waits for the end of the path.
    void AnimateRewards(GrantedRewards& granted, float speedMultiplier, Callback onComplete);

    int Bucket() const { return bucket; }
    SceneObject& Content() const { return *content; }

private:
    friend struct Describe<CollectionPathNode>;

    std::shared_ptr<Sprite const> normalBubbleSprite;
    std::shared_ptr<Sprite const> specialBubbleSprite;
    Ref<Image> eventIcon;
    Ref<Image> nodeIcon;
    Ref<Image> backgroundBubbleIcon;
    Ref<Text> rewardAmount;
    Ref<Text> pointAmount;
    Ref<SceneObject> content;
    Ref<Utilities::PrefabInstantiator> rewardContainer;
    Ref<SceneObject> nodeInfoSection;
    Ref<SceneObject> specialParticles;

    std::optional<Model::ItemAmountWithData> displayedReward;
    int bucket = 0;
};
