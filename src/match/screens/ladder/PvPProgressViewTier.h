// One rung of the ladder with what it is worth: violet ahead, blue when it is safe, sunny while it is played for, and
// green once it is climbed.
#pragma once
#include "events/giftboxes/screens/ladder/ProgressViewGiftBoxHolder.h"
#include "match/Match.h"

class CanvasGroup;
class Image;
class Text;
namespace View {
class CyclingEventPointsDisplay;
}

class PvPProgressViewTier : public Component {
public:
    static constexpr float TIER_COMPLETE_ALPHA = 0.8f;
    static constexpr float ICON_CYCLE_ANIMATION_START_DELAY_MULTIPLIER = 0.05f;

    void Initialize(std::shared_ptr<Game::Match const> ofMatch, int index);
    // After the rules have made it safe, or put a box on it.
    void RedrawTier(bool ignoreBackgroundUpdate);
    void UpdateTier(bool isCurrent, bool claimed, bool justClaimed, int tiersLeft);
    void DisableCurrentTierBlinking();
    void RestartCyclingEventPointsFromFirstElement();
    // It folds away and comes back safe. `alphaControl`: it is climbed, and shows blue for the while.
    void PlayMilestoneReachedAnimation(bool alphaControl, Callback onComplete);

    ProgressViewGiftBoxHolder& GiftBoxHolder() const { return *giftBoxHolder; }

private:
    friend struct Describe<PvPProgressViewTier>;

    Model::QuestionTierInfo const& TierInfo() const { return match->Mode().TierInfos()[tierIndex]; }
    void PopulateCollectionPointReward();
    void ShowClaimed(float share);
    Ref<Tween> FadeClaimed(float from, float to, float seconds);
    void ColorTexts();

    std::shared_ptr<Sprite const> tierBackgroundSprite;
    std::shared_ptr<Sprite const> tierCheckpointBackgroundSprite;
    Color aheadTextColor;
    Color currentTextColor;
    Ref<SceneObject> content;
    Ref<Image> tierBackgroundImage;
    Ref<Image> claimedImage;
    Ref<SceneObject> currentLook;
    Ref<Utilities::PrefabInstantiator> tierParticleInstantiator;
    Ref<SceneObject> glow;
    Ref<SceneObject> treasure;
    Ref<Text> numberText;
    Ref<Text> cashAmount;
    Ref<CanvasGroup> rewards;
    Ref<Text> softCurrencyRewardText;
    Ref<View::CyclingEventPointsDisplay> cyclingEventPoints;
    Ref<ProgressViewGiftBoxHolder> giftBoxHolder;

    std::shared_ptr<Game::Match const> match;
    int tierIndex = 0;
};
