// A special reward of an event's path: earned already, to be won in this run of the path, or in a later one.
#pragma once
#include "engine/graphics/Image.h"
#include "rewards/records/ItemAmountWithData.h"

class CanvasGroup;
class Text;

class EventRewardDisplayItem : public Component {
public:
    struct Data {
        Model::ItemAmountWithData Reward;
        int RewardCycle = 0;
        int RewardTierIdx = 0;
        int EventCycle = 0;
        int EventLastActiveRewardTierIdx = 0;
    };

    void Initialize(Data const& data);
    bool IsAvailableNow() const { return isAvailableNow; }

private:
    friend struct Describe<EventRewardDisplayItem>;

    Ref<SceneObject> rewardContainer;
    Ref<Text> claimDescription;
    Ref<SceneObject> checkMark;
    Ref<CanvasGroup> tintGroupRef;
    Ref<Image> backgroundImage;
    std::shared_ptr<Sprite const> glowingPanelFrameSprite;
    Color textColorOnGlow;
    Ref<SceneObject> starParticle;
    bool isAvailableNow = false;
};
