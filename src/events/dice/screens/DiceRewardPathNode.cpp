#include "events/dice/screens/DiceRewardPathNode.h"

#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<DiceRewardPathNode> {
    using Self = DiceRewardPathNode;
    static constexpr std::string_view name = "DiceRewardPathNode";
    static constexpr FieldList fields{
        Member<&Self::leftPathway>,   Member<&Self::rightPathway>,    Member<&Self::steppingStone>,
        Member<&Self::stoneFill>,     Member<&Self::milestone>,       Member<&Self::milestoneFill>,
        Member<&Self::rewardDisplay>, Member<&Self::rewardCheckmark>, Member<&Self::darkOverlay>,
    };
};
template struct Registered<DiceRewardPathNode>;

void DiceRewardPathNode::Initialize(int newIndex, int lastIndex, Model::DiceEventRewards const* reward,
                                    bool completed) {
    index = newIndex;
    leftPathway->SetActive(index > 0);
    rightPathway->SetActive(index < lastIndex || index == 0);
    steppingStone->SetActive(!reward);
    milestone->SetActive(reward != nullptr);
    stoneFill->SetActive(completed);
    milestoneFill->SetActive(completed);
    rewardCheckmark->SetActive(completed);
    darkOverlay->SetActive(completed);
    if (reward) rewardDisplay->Initialize(reward->Rewards, {.HideAmountTextIfOneOrLess = true});
}

float DiceRewardPathNode::PlayNodeCompletedAnimation() {
    bool const paysReward = milestone->ActiveSelf();
    SceneObject& fill = paysReward ? *milestoneFill : *stoneFill;
    fill.SetActive(true);
    TweenHelper::PopForAttention(fill, 1.5f, 0.3f);
    if (!paysReward) return 0.28f;
    darkOverlay->SetActive(true);
    rewardCheckmark->SetActive(true);
    TweenHelper::PopForAttention(*rewardCheckmark, 1.3f, 0.3f);
    return 0.55f;
}
