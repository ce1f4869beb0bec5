/*
 * Runs lists of TweenAnimationItem as enter, exit or named animations and reports when they end.
 * Enter and exit share PlayTransition and one collection, so starting either cancels the other; a
 * named animation has its own collection and can be cancelled by its name. All of them use
 * `isAnimating`, which is cleared before onComplete is called at the end of the tweens, so that
 * the callback may start the next animation. With autoStart, enabling and disabling the object
 * play enter and exit.
 */
#include "ui/tween/TweenAnimator.h"

#include "engine/assets/Registered.h"
#include "engine/layout/Canvas.h"

template <> struct Names<TweenAnimationType> {
    using enum TweenAnimationType;
    // clang-format off
    static constexpr std::pair<TweenAnimationType, std::string_view> entries[]{
        {None, "None"}, {ScaleUp, "ScaleUp"}, {ScaleDown, "ScaleDown"}, {AlphaUp, "AlphaUp"}, {AlphaDown, "AlphaDown"},
        {MoveFromTop, "MoveFromTop"}, {MoveFromBottom, "MoveFromBottom"},
        {MoveFromLeft, "MoveFromLeft"}, {MoveFromRight, "MoveFromRight"},
        {MoveToTop, "MoveToTop"}, {MoveToBottom, "MoveToBottom"}, {MoveToLeft, "MoveToLeft"}, {MoveToRight, "MoveToRight"},
        {MoveToObject, "MoveToObject"}, {Rotate, "Rotate"}, {TypeWriter, "TypeWriter"}, {Popup, "Popup"},
        {ScaleIn, "ScaleIn"}, {MoveToObjectWithCurve, "MoveToObjectWithCurve"},
    };
    // clang-format on
};

template <> struct Describe<TweenAnimationItem> {
    using Item = TweenAnimationItem;
    static constexpr std::string_view name = "TweenAnimationItem";
    // The first argument of Field is the name in a template, so AnimationLength is written there
    // as length.
    static constexpr FieldList fields{
        Field{"name", &Item::AnimationName},
        Field{"object", &Item::TransitionObject, Optional},
        Member<&Item::Instantiator, Optional>,
        Field{"type", &Item::AnimationType},
        Field{"ease", &Item::EaseType},
        Field{"curve", &Item::AnimationCurve},
        Field{"length", &Item::AnimationLength},
        Field{"delay", &Item::DelayTime},
        Field{"iterativeDelay", &Item::IterativeDelay},
        Field{"target", &Item::MoveTargetObject, Optional},
        Member<&Item::Rotation>,
        Field{"scale", &Item::ScaleVector},
    };
};

template <> struct Describe<TweenAnimator> {
    static constexpr std::string_view name = "TweenAnimator";
    static constexpr FieldList fields{
        Member<&TweenAnimator::autoStart>,
        Member<&TweenAnimator::singleAnimation>,
        Field{"named", &TweenAnimator::namedItemList},
        Field{"enter", &TweenAnimator::enterItemList},
        Field{"exit", &TweenAnimator::exitItemList},
    };
};
template struct Registered<TweenAnimator>;

void TweenAnimator::PlayAnimationByName(std::string const& animationName, SceneObject* sourceObject,
                                        SceneObject* moveTargetObject, Callback onComplete,
                                        float animationSpeedMultiplier) {
    TweenCollection tweens;
    namedTweens = tweens;
    namedAnimation = animationName;
    auto const play = [&](TweenAnimationItem& item) {
        if (moveTargetObject) item.MoveTargetObject = moveTargetObject;
        item.Play(tweens, CanvasSize(), animationSpeedMultiplier);
    };
    for (TweenAnimationItem& item : namedItemList) {
        if (item.AnimationName != animationName) continue;
        if (!sourceObject) {
            play(item);
            continue;
        }
        // The copy holds the place and state of the source object, so the item and its own object
        // stay untouched.
        TweenAnimationItem copy = item.For(*sourceObject);
        play(copy);
    }
    // An unknown name, or only items of type None, gives no tweens; the caller is told at once,
    // since no tween will end.
    if (tweens.Count() == 0) return void(SafeInvoke(onComplete));

    isAnimating = true;
    // The name is captured by value, as the caller's string may be gone by the time the tweens
    // end.
    tweens.SetOnComplete(WhileAlive(*this, [=, this, movedOwnObjects = !sourceObject] {
        CompleteNamed(animationName, movedOwnObjects);
        SafeInvoke(onComplete);
    }));
}

void TweenAnimator::CompleteNamed(std::string const& animationName, bool movedOwnObjects) {
    isAnimating = false;
    namedAnimation.clear();
    if (!movedOwnObjects) return;
    for (TweenAnimationItem& item : namedItemList) {
        if (item.AnimationName != animationName) continue;
        // This order matters: the first call drops the stored place, so the second sets the scale
        // to 1 but leaves the object where the animation took it.
        item.ResetOriginalState();
        item.ResetItem();
    }
}

void TweenAnimator::CancelNamedAnimation(std::string_view animationName, bool callOnComplete) {
    if (!isAnimating || namedAnimation != animationName) return;
    for (TweenAnimationItem& item : namedItemList) item.ResetItem();
    isAnimating = false;
    namedAnimation.clear();
    // The flags are cleared and the member is emptied before Cancel, so that a callback which
    // starts another named animation keeps its own state.
    std::exchange(namedTweens, {}).Cancel(callOnComplete);
}

// The objects have arrived, so only the copies are dropped.
void TweenAnimator::PlayEnterAnimation(Callback onComplete) {
    PlayTransition(enterItemList, &TweenAnimationItem::ClearInstantiatedList, std::move(onComplete));
}

// Puts the objects back after they have left, so that the next enter starts from their places.
void TweenAnimator::PlayExitAnimation(Callback onComplete) {
    PlayTransition(exitItemList, &TweenAnimationItem::ResetItem, std::move(onComplete));
}

void TweenAnimator::PlayTransition(Items& items, void (TweenAnimationItem::*tidy)(), Callback onComplete) {
    isAnimating = true;
    transitionTweens.Cancel();
    for (TweenAnimationItem& item : items) item.Play(transitionTweens, CanvasSize());
    transitionTweens.SetOnComplete(WhileAlive(*this, [=, this, &items] {
        // With singleAnimation nothing is tidied, so the copies and the end state stay.
        if (!singleAnimation)
            for (TweenAnimationItem& item : items) (item.*tidy)();
        isAnimating = false;
        SafeInvoke(onComplete);
    }));
}

Vector2 TweenAnimator::CanvasSize() const {
    Canvas* const canvas = Canvas::Of(Owner());
    return (canvas ? canvas->Root().Owner() : Owner().Root()).Transform().Size();
}

void TweenAnimator::Start() {
    started = true;
    OnEnable();
}

void TweenAnimator::OnEnable() {
    // Before Start this does nothing; Start sets the flag and calls it again, so the first enter
    // plays from there.
    if (started && autoStart) PlayEnterAnimation();
}

void TweenAnimator::OnDisable() {
    if (autoStart) PlayExitAnimation();
}
