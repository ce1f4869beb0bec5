/*
 * Fills one row of a ladder and switches its marks, either at once or through animations that the
 * tween animator plays by name. Initialize sets the resting state. The animating methods make a
 * mark visible first and then play, while the CancelAnimationAndForce methods stop a named
 * animation and set the mark outright. Both ways end in ShowMark, which also restores the opacity
 * that a fade may have taken.
 */
#include "rewards/screens/items/RewardTierListEntry.h"

#include "core/scene/ImageElementExtensions.h"
#include "ui/ScreenKit.h"
#include "ui/tween/TweenAnimator.h"

template struct Registered<RewardTierListEntry>;

// An animation that faded a mark out has left it transparent.
static void ShowMark(SceneObject& mark, bool visible) {
    mark.SetActive(visible);
    if (auto* const group = mark.Get<CanvasGroup>()) group->SetAlpha(1);
}

void RewardTierListEntry::Initialize(int tier, std::optional<Model::ItemAmountWithData> const& reward, bool complete,
                                     bool rewardClaimed, bool highlighted, bool playPulse,
                                     std::shared_ptr<Sprite const> frameSprite) {
    targetText->SetText(std::to_string(tier));
    rewardDisplay->Initialize(reward, {.HideAmountTextIfOneOrLess = true, .ReplaceByAlt = ReplaceByAlt()});
    ImageExtensions::SetSpriteHideIfNull(*frame, std::move(frameSprite));
    // The overlay and the target mark both follow complete here, but AnimateCompleteStatus moves
    // only the overlay; the target has ShowTargetAnimation.
    ShowMark(*darkOverlay, complete);
    ShowMark(*target, complete);
    ShowMark(*checkMark, rewardClaimed);
    ShowMark(*highlight, highlighted);
    highlightPulseAnimator->SetEnabled(playPulse);
}

// Shows the mark even when the animation will hide it, so that a fade-out has something to fade;
// staysVisible decides what remains at the end.
void RewardTierListEntry::Play(std::string const& animation, SceneObject& mark, bool staysVisible,
                               Callback onComplete) {
    ShowMark(mark, true);
    // The callback may destroy the row, so the lambda keeps its own Ref to the mark and tests it
    // afterwards instead of reaching through the row.
    tweenAnimator->PlayAnimationByName(animation, [mark = Ref(mark), staysVisible, onComplete] {
        SafeInvoke(onComplete);
        if (mark) mark->SetActive(staysVisible);
    });
}

// What goes with an animation starts before it: only the one that was played last can be cancelled.
void RewardTierListEntry::AnimateHighlightStatus(bool on, Callback onComplete) {
    if (on && missedTarget->ActiveSelf()) Play("HideTargetMissed", *missedTarget, false, {});
    Play(on ? "Highlight" : "Unhighlight", *highlight, on, std::move(onComplete));
}

void RewardTierListEntry::AnimateCompleteStatus(bool on, Callback onComplete) {
    // A completed row gives up its highlight. The caller's callback belongs to "Dim" alone and
    // does not wait for "Unhighlight".
    if (on && highlight->ActiveSelf()) AnimateHighlightStatus(false);
    Play(on ? "Dim" : "UnDim", *darkOverlay, on, std::move(onComplete));
}

void RewardTierListEntry::RewardGrantAnimation(Callback onComplete) {
    ShowMark(*checkMark, true);
    tweenAnimator->PlayAnimationByName("ShowRewardCheckmark", std::move(onComplete));
}

void RewardTierListEntry::AnimateTargetMissed(Callback onComplete) {
    ShowMark(*missedTarget, true);
    tweenAnimator->PlayAnimationByName("ShowTargetMissed", std::move(onComplete));
}

void RewardTierListEntry::ShowTargetAnimation(Callback onComplete) {
    ShowMark(*target, true);
    tweenAnimator->PlayAnimationByName("ShowTarget", std::move(onComplete));
}

// Cancels before it sets, so that the state given here is the last one written to the mark.
void RewardTierListEntry::Force(std::string_view animation, SceneObject& mark, bool visible) {
    tweenAnimator->CancelNamedAnimation(animation);
    ShowMark(mark, visible);
}

void RewardTierListEntry::CancelAnimationAndForceSetHighlight(bool on) {
    Force(on ? "Highlight" : "Unhighlight", *highlight, on);
}

void RewardTierListEntry::CancelAnimationAndForceSetCompleteStatus(bool on) {
    Force(on ? "Dim" : "UnDim", *darkOverlay, on);
}

// The target has one animation for both directions, so on decides only whether the mark is
// visible.
void RewardTierListEntry::CancelAnimationAndForceSetTargetState(bool on) { Force("ShowTarget", *target, on); }

void RewardTierListEntry::CancelAnimationAndForceSetCheckmarkState(bool on) {
    Force("ShowRewardCheckmark", *checkMark, on);
}
