// A reward on the mountain of a themed room, and the points that lead to it.
#pragma once
#include "rewards/records/ItemAmountWithData.h"
#include "ui/progress/TieredSlider.h"

class Image;
class ItemAmountDisplay;
struct Sprite;
class Template;
namespace Utilities {
class PrefabInstantiator;
}

class ThemedEventTier : public TieredSliderTier {
public:
    struct Data {
        int Progress = 0;
        std::optional<Model::ItemAmountWithData> Reward;
        std::string StageReference;
        std::shared_ptr<Sprite const> Icon;
        std::string EventReference;
        int Cycle = 0;
        std::shared_ptr<Template const> SpecialLineTemplate; // for a special reward that waits
    };
    void Initialize(Data const& data);
    void SetCompletedState(bool initializingSlider) override;
    // Lines lie behind all rewards.
    void SetLineParent(SceneObject& parent);

    std::optional<Model::ItemAmountWithData> const& Reward() const { return reward; }
    SceneObject& RewardTransform() const;
    int Cycle() const { return cycle; }

private:
    friend struct Describe<ThemedEventTier>;
    void SetupExpertOnClickForInfoModal() const;

    static constexpr float POP_TIME = 0.3f;
    static constexpr float POP_SCALE = 1.3f;

    Ref<Utilities::PrefabInstantiator> specialLineInstantiator;
    Ref<ItemAmountDisplay> rewardDisplay;
    Ref<SceneObject> checkMark;
    Ref<Image> pointIcon;
    Ref<Text> pointsText;
    Ref<Image> line;
    Color lineColor;
    Color reachedLineColor; // in the sun
    Ref<SceneObject> rewardSpecialEffect;

    std::optional<Model::ItemAmountWithData> reward;
    std::string eventReference;
    int cycle = 0;
};
