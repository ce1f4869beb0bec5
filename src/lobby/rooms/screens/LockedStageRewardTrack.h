// The rewards that lie ahead in a room, above a bar that fills evenly from one to the next, however far apart they are.
// The strip scrolls to keep the player's place in the middle.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"
#include "rewards/records/RewardTrack.h"

class ScrollView;
class Slider;
class Template;
class Text;
namespace Utilities {
class MultiPrefabInstantiator;
}

namespace View {

class ItemDisplay;

class LockedStageRewardTrack : public Component {
public:
    using Milestones = std::vector<Model::RewardTrackMilestone>;

    // From 0 to 1, for ascending milestones of which the last `shown` ones are drawn.
    static float ProgressAsSliderPercentage(Milestones const& milestones, int shown, int progress);

    void SetCollectionPoint(std::string const& itemReference);
    ItemDisplay& CollectionPointDisplay() const { return *collectionPoint; }
    // Those above `truncatedProgress`.
    void ShowOneTimeRewards(Milestones milestones, std::int64_t truncatedProgress);
    void SetMaxProgress(int maximum);
    void SetCurrentProgress(int progress);
    void AnimateProgress(int target, Callback onComplete = {});

    void LateUpdate() override;

private:
    friend struct Describe<LockedStageRewardTrack>;
    void UpdateText();

    Ref<ScrollView> scrollRect;
    Ref<Slider> slider;
    Ref<Text> progressCount;
    Ref<ItemDisplay> collectionPoint;
    Ref<Utilities::MultiPrefabInstantiator> rewardInstantiator;
    std::shared_ptr<Template const> specialRewardTemplate; // for an expert

    Milestones rewardMilestones;
    int currentProgress = 0;
    int maxProgress = 0;
    std::optional<float> scrollTo; // once the strip is on screen and laid out
};

}
