// A prize of a gem rush: what it brings, and either the gems still to spend or the button that claims it.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"
#include "events/streaks/gembash/PlayerGemBashEventProgress.h"

class ItemAmountDisplay;
class JButton;
class Text;
class TweenAnimator;
template <class T> struct Describe;

class GemBashEventRewardTierEntry : public Component {
public:
    void Initialize(Model::PlayerGemBashEventProgress const& progress, int tier, Callback onClaimReward);

    // Dims the row, as what is done with.
    void AnimateClaim(Callback onComplete);
    void RewardGrantAnimation(Callback onComplete);

private:
    friend struct Describe<GemBashEventRewardTierEntry>;

    std::vector<Ref<ItemAmountDisplay>> rewardDisplays;
    Ref<SceneObject> highlight;
    Ref<SceneObject> darkOverlay;
    Ref<TweenAnimator> tweenAnimator;
    Ref<JButton> claimRewardButton;
    Ref<Text> gemsNeededCount;
    Ref<SceneObject> gemsNeededContainer;
    Ref<SceneObject> checkMark;
};
