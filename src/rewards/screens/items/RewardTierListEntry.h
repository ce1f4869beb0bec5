// One row of a ladder of rewards: its number, its reward, and marks for being next, reached, claimed or missed. Events
// derive their own rows from it.
#pragma once
#include "engine/values/Describe.h"
#include "rewards/screens/items/ItemAmountDisplay.h"

class Animator;
class Image;
class TweenAnimator;

class RewardTierListEntry : public Component {
public:
    // Without a sprite the row has no frame.
    void Initialize(int tier, std::optional<Model::ItemAmountWithData> const& reward, bool complete, bool rewardClaimed,
                    bool highlighted, bool playPulse, std::shared_ptr<Sprite const> frameSprite = nullptr);

    // For on and off alike, onComplete runs when the animation ends, just before the mark gets its
    // final active state.
    void AnimateHighlightStatus(bool on, Callback onComplete = {});
    void AnimateCompleteStatus(bool on, Callback onComplete = {});
    // The checkmark, like the marks of the next two methods, stays visible after its animation;
    // these have no counterpart that plays it away.
    void RewardGrantAnimation(Callback onComplete = {});
    void AnimateTargetMissed(Callback onComplete = {});
    void ShowTargetAnimation(Callback onComplete = {});

    // Here on also names the animation to cancel: true stops "Highlight" and shows the mark, false
    // stops "Unhighlight" and hides it. The complete status works alike with "Dim" and "UnDim".
    void CancelAnimationAndForceSetHighlight(bool on);
    void CancelAnimationAndForceSetCompleteStatus(bool on);
    void CancelAnimationAndForceSetTargetState(bool on);
    void CancelAnimationAndForceSetCheckmarkState(bool on);

    SceneObject& AvatarAnchor() const { return *avatarAnchor; }
    SceneObject& MissedTarget() const { return *missedTarget; }
    RectTransform& RewardItemLayoutRect() const { return rewardDisplay->ItemLayoutRect(); }

protected:
    // Initialize reads this when it fills the reward display, so an override must give its answer
    // by then.
    virtual bool ReplaceByAlt() const { return false; }

private:
    // The description below takes pointers to private fields, which needs this friendship.
    friend struct Describe<RewardTierListEntry>;

    void Play(std::string const& animation, SceneObject& mark, bool staysVisible, Callback onComplete);
    void Force(std::string_view animation, SceneObject& mark, bool visible);

    // Runs apart from the highlight mark: Initialize enables or disables it through playPulse, and
    // the highlight animations leave it alone.
    Ref<Animator> highlightPulseAnimator;
    Ref<Text> targetText;
    Ref<ItemAmountDisplay> rewardDisplay;
    Ref<Image> frame;
    Ref<SceneObject> highlight;
    Ref<SceneObject> darkOverlay;
    Ref<SceneObject> checkMark;
    Ref<SceneObject> target;
    // Shown by AnimateTargetMissed, and played away when the row is highlighted while the mark is
    // active.
    Ref<SceneObject> missedTarget;
    Ref<SceneObject> avatarAnchor;
    Ref<TweenAnimator> tweenAnimator;
};

template <> struct Describe<RewardTierListEntry> {
    using Self = RewardTierListEntry;
    static constexpr std::string_view name = "RewardTierListEntry";
    static constexpr FieldList fields{
        Member<&Self::highlightPulseAnimator>,
        Member<&Self::targetText>,
        Member<&Self::rewardDisplay>,
        Member<&Self::frame>,
        Member<&Self::highlight>,
        Member<&Self::darkOverlay>,
        Member<&Self::checkMark>,
        Member<&Self::target>,
        Member<&Self::missedTarget>,
        Member<&Self::avatarAnchor>,
        Member<&Self::tweenAnimator>,
    };
};
