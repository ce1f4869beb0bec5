// The most that a match can bring: coins, a gift box and the points of events. What a bet changes bounces and counts.
#pragma once
#include "engine/objects/Component.h"
#include "engine/values/Describe.h"
#include "ui/tween/TweenCollection.h"

class BetBonusBadge;
class MultipleCollectionEventTooltipShower;
class RewardStarburst;
struct StageOffer;
class Text;
namespace Model {
class LevelDisplay;
}
namespace View {
class CyclingEventPointsDisplay;
class ItemDisplay;
}

class StagePrizes : public Component {
public:
    static constexpr float BET_TRANSITION_ANIMATION_TIME = 0.55f;

    void Show(StageOffer const& previous, StageOffer const& next);
    // Whether a tap on the points opens their bubble.
    void SetInteractable(bool on);

private:
    friend struct Describe<StagePrizes>;
    void CancelAllBetAnimations();
    void UpdateSoftCurrencyReward(int previous, int next);
    void UpdateRewardsForEvents(StageOffer const& previous, StageOffer const& next);
    void UpdateRewardBox(StageOffer const& previous, StageOffer const& next);
    void UpdateRewardBoxGraphics(StageOffer const& offer);

    Ref<Text> currencyRewardText;
    Ref<RewardStarburst> currencyRewardStarburst;
    Ref<BetBonusBadge> hardCurrencyBonusBadge;
    Ref<View::ItemDisplay> rewardBox;
    Ref<Model::LevelDisplay> rewardBoxLevel;
    Ref<RewardStarburst> rewardBoxStarburst;
    Ref<SceneObject> eventPointsRewardSection;
    Ref<RewardStarburst> eventPointsRewardStarburst;
    Ref<View::CyclingEventPointsDisplay> cyclingEventPointsDisplay;
    Ref<MultipleCollectionEventTooltipShower> collectionPtsTooltip;
    TweenCollection runningBetAnimationTweens;
};
