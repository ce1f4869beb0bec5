// The path of a dice event with the player on it, and above it the prize that beckons. However long the path is, only
// as many nodes exist as fit on the screen.
#pragma once
#include "core/flow/ActionQueue.h"
#include "events/dice/screens/DiceRewardPathNode.h"
#include "ui/tween/TweenCollection.h"

class CanvasGroup;
class GlowBurstEffectAnimator;
class ScrollView;
class Text;
class TintGroup;
class UserAvatarDisplay;
namespace Utilities {
class MultiPrefabInstantiator;
}

class DiceRewardsSection : public Component {
public:
    enum class PrizeShowcaseTypes { FinalPrize, NextPrize };
    // Hears of a reward on the way by its points, and resumes.
    using TierReached = std::function<void(int, Callback)>;

    void Initialize(DiceEventStore::Row event, int currentProgress, bool scrolling, PrizeShowcaseTypes type);
    void AnimateToNewProgress(int delta, TierReached const& onTierReached, Callback const& onComplete);
    void SetScrolling(bool on);
    void TearDown();
    SceneObject& PrizeShowcaseItem() const;
    void LateUpdate() override;

private:
    friend struct Describe<DiceRewardsSection>;

    int MaxProgress() const { return event->MaxTierReward()->PointsThreshold; }
    float CentreOf(float node) const { return padding + nodeWidth * (node + 0.5f); }
    void MoveTo(float progress);
    void ShowNode(DiceRewardPathNode& view, int index) const;
    void ShowPrize();
    void StepTo(int node, float seconds, Callback onComplete);
    float CompleteNode(); // returns how long it takes
    void CelebratePrize(Callback const& onComplete);

    Ref<UserAvatarDisplay> avatar;
    Ref<SceneObject> avatarContainer;
    Ref<SceneObject> avatarLight;
    Ref<Text> prizeBlurb;
    Ref<ItemAmountDisplay> prizeItem;
    Ref<CanvasGroup> prizeCheckmark;
    Ref<TintGroup> prizeTint;
    Ref<GlowBurstEffectAnimator> prizeBurst;
    Ref<ScrollView> scroller;
    Ref<Utilities::MultiPrefabInstantiator> nodes;
    float nodeWidth = 104;
    float padding = 20;

    DiceEventStore::Row event; // none: not shown
    PrizeShowcaseTypes showcase = PrizeShowcaseTypes::FinalPrize;
    std::vector<Ref<DiceRewardPathNode>> pool;
    int progress = 0;
    ActionQueue walk;
    RunningTween stride;
};
