// One movement of a TweenAnimator, as a template writes it: of one object, or of everything an instantiator has made.
#pragma once
#include "ui/instantiators/PrefabInstantiatorBase.h"
#include "ui/tween/TweenCollection.h"

class CanvasGroup;

// clang-format off
enum class TweenAnimationType {
    None, ScaleUp, ScaleDown, AlphaUp, AlphaDown,
    MoveFromTop, MoveFromBottom, MoveFromLeft, MoveFromRight, MoveToTop, MoveToBottom, MoveToLeft, MoveToRight,
    MoveToObject, Rotate, TypeWriter, Popup, ScaleIn, MoveToObjectWithCurve,
};
// clang-format on

class TweenAnimationItem {
public:
    std::string AnimationName;
    Ref<SceneObject> TransitionObject;
    Ref<Utilities::PrefabInstantiatorBase> Instantiator;
    TweenAnimationType AnimationType = TweenAnimationType::None;
    Ease EaseType = Ease::Linear;
    Curve AnimationCurve;
    float AnimationLength = 1;
    float DelayTime = 0;
    bool IterativeDelay = true; // the objects of an instantiator start one after the other
    Ref<SceneObject> MoveTargetObject;
    float Rotation = 0;
    Vector2 ScaleVector; // where ScaleIn begins

    // The same movement for another object.
    TweenAnimationItem For(SceneObject& object) const;
    // `canvas` is the size of the screen, which things move in from and out of.
    void Play(TweenCollection& into, Vector2 canvas, float speedMultiplier = 1);

    // Back to where it was before it first played, at full size and opaque.
    void ResetItem();
    // Where it is at the next play counts as its place.
    void ResetOriginalState();
    void ClearInstantiatedList() { instantiatedItems.clear(); }

private:
    void PlayInstantiated(TweenCollection& into, Vector2 canvas, float speedMultiplier);
    void PlayOwn(TweenCollection& into, Vector2 canvas, float length);
    void MoveToTarget(TweenCollection& into, float length);
    Tween& Timed(Ref<Tween> const& tween) const;
    Ref<Tween> Fade(float from, float to, float length);
    Ref<Tween> TypeOut(float length) const;

    struct Place {
        Vector2 position;
        float rotation;
    };
    std::optional<Place> original;
    Ref<CanvasGroup> canvasGroup;
    std::vector<TweenAnimationItem> instantiatedItems;
};
