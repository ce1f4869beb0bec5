// Reveals one reward card: it comes in face down and turns over, its name and kind appear, and a counter below it runs
// from what the player had to what he has now. One of these plays card after card.
#pragma once
#include "rewards/screens/cards/RewardCard.h"

class AnimationEventCallBack;
class Graphic;
class LabelBadge;
class Slider;
namespace Model {
struct PlayerExpert;
class User;
}

class RewardCardInfo : public Component {
public:
    enum class AnimationType { Full, SkipIntro, SkipAll };

    // The numbers of the events in its clips.
    static constexpr int CARD_ANIMATOR_CARD_INTRO_CALLBACK = 0;
    static constexpr int CARD_ANIMATOR_CARD_REVEAL_CALLBACK = 1;

    // `leftToAnimate` is how many of the item the player has got but not yet seen, these included.
    void PlayCardAnimation(Model::User const& user, std::string itemReference, int baseCount, int bonusCount,
                           int leftToAnimate, AnimationType type, Callback onComplete = {}, float speedMultiplier = 1);

    // The steps of a play.
    void ResetCardCounters();
    void InitializeCardInfo(Model::User const& user);
    void TriggerCardIntroAnimation();
    void TriggerCardRevealAnimation();
    void SkipCardRevealAnimation();
    void PlayBonusAmountAnimation(Callback onComplete);
    void SkipBonusAmountAnimation();
    void PlayOwnedQuantityCountUpAnimation(Callback onComplete, bool animate);

    void InitExpertCount(std::int64_t count);
    int TotalEarnedCount() const;
    View::RewardCard& Card() const { return *rewardCard; }

    // Called by the clips.
    void BuildSuspense();
    void TurnFaceUp();

    void OnEnable() override;
    void OnDisable() override;

private:
    friend struct Describe<RewardCardInfo>;

    void StopAnimations();
    void Fire(std::string_view trigger);
    void Complete() { SafeInvoke(std::exchange(cardAnimationOnComplete, {})); }

    void SetRewardCardInitializationInfo(Model::Item const& item, Model::User const& user);
    void CountFrom(std::int64_t before);
    void ShowTypeLine(Model::Item const& item, std::string const& kind);
    void ShowCurrencyCounter(std::shared_ptr<Sprite const> icon);
    void ShowCollectionPoints();
    void ShowPowerUpCounter();
    void ShowExpertProgress(Model::PlayerExpert const& expert, Model::User const& user);
    void TriggerExpertTutorials(Model::PlayerExpert const& expert, Model::User const& user) const;

    LabelBadge* Counter() const;
    void ShowOwnedCount(std::int64_t count);
    float ExpertSliderValue(std::int64_t count) const;

    std::shared_ptr<ColorDictionary const> rarityColorDictionary;
    std::shared_ptr<SpriteDictionary const> cardTypeSpriteDictionary;
    Ref<Utilities::PrefabInstantiator> lifelineIconInstantiator;
    Ref<Animator> cardAnimator;
    Ref<AnimationEventCallBack> cardAnimatorCallBack;
    Ref<Image> cardTypeImage;
    Ref<Image> sliderFillImage;
    Color sliderUpgradeColor;
    Ref<LabelBadge> lifelineCountLabel;
    Ref<LabelBadge> expertCountLabel;
    Ref<LabelBadge> currencyCountLabel;
    Ref<Text> cardNameText;
    Ref<Text> cardTypeText;
    Ref<SceneObject> cardCounterObject;
    Ref<SceneObject> lifelineObject;
    Ref<Slider> expertCardSlider;
    Ref<SceneObject> newExpertBadge;
    Ref<SceneObject> confetti;
    Ref<View::RewardCard> rewardCard;
    std::vector<Ref<Graphic>> lights; // take the colour of the rarity

    std::string itemRef;
    int baseItemCount = 0;
    int bonusItemCount = 0;
    int leftToAnimateCount = 0;
    Model::Item::Types earnedItemType = Model::Item::Types::None;
    std::int64_t earnedItemCountBeforeGrant = 0;
    std::int64_t earnedItemCountAfterGrant = 0;
    int earnedExpertMaxQuantity = 0;
    bool earnedExpertIsMaxLevel = false;
    bool earnedExpertIsNew = false;
    bool precious = false; // epic or better: it takes its time, and is celebrated

    TweenCollection curRunningCountTweens;
    RunningTween sliderTween;
    Callback cardAnimationOnComplete;
    ListenerToken clipListener;
};
