// A point on the path of a dice event: a stone, or a reward on the way.
#pragma once
#include "engine/objects/Component.h"
#include "events/dice/records/DiceEvent.h"

class CanvasGroup;
class GlowBurstEffectAnimator;
class ItemAmountDisplay;
template <class T> struct Describe;

class DiceRewardPathNode : public Component {
public:
    // `reward` is none for a mere stone.
    void Initialize(Model::DiceEvent const& event, int index, Model::DiceEventRewards const* reward, bool completed);
    int Index() const { return index; }
    // Returns how long it takes.
    float PlayNodeCompletedAnimation();
    // An outfit that was won here shows itself, not what is paid to those who had it already.
    static void ShowPrize(ItemAmountDisplay& display, Model::DiceEvent const& event,
                          Model::DiceEventRewards const& tier);

private:
    friend struct Describe<DiceRewardPathNode>;
    float PlaySteppingStoneTransition();
    float PlayMilestoneTransition();

    Ref<SceneObject> leftPathway;
    Ref<SceneObject> rightPathway;
    Ref<SceneObject> steppingStone;
    Ref<CanvasGroup> stoneFill;
    Ref<SceneObject> milestone;
    Ref<SceneObject> milestoneFill;
    Ref<ItemAmountDisplay> rewardDisplay;
    Ref<CanvasGroup> rewardCheckmark;
    Ref<CanvasGroup> darkOverlay;
    Ref<GlowBurstEffectAnimator> glowBurst;
    int index = -1;
};
