// Plays the movements that a template lists: when its object enters, when it leaves, and by name.
//
//     <TweenAnimator autoStart="true">
//       <enter object="#title" type="MoveFromTop" ease="OutBack" length="0.4"/>
//       <named name="add_points" object="#wallet" type="Popup" length="0.3" delay="0.1"/>
//     </TweenAnimator>
//
// A name that the template lacks completes at once. A named animation leaves its objects where and as opaque as they
// ended, but at their full size again.
#pragma once
#include "ui/tween/TweenAnimationItem.h"

class TweenAnimator : public Component {
public:
    using AnimationTypes = TweenAnimationType;

    // With a source object, that one moves in place of those the template names. 0.5 is twice as fast.
    void PlayAnimationByName(std::string const& animationName, SceneObject* sourceObject = nullptr,
                             SceneObject* moveTargetObject = nullptr, Callback onComplete = {},
                             float animationSpeedMultiplier = 1);
    void PlayAnimationByName(std::string const& animationName, Callback onComplete,
                             float animationSpeedMultiplier = 1) {
        PlayAnimationByName(animationName, nullptr, nullptr, std::move(onComplete), animationSpeedMultiplier);
    }
    // Only the one that was played last can be cancelled; it puts all named items back.
    void CancelNamedAnimation(std::string_view animationName, bool callOnComplete = false);

    // Each ends the other, whose callback is dropped.
    void PlayEnterAnimation(Callback onComplete = {});
    void PlayExitAnimation(Callback onComplete = {});

    bool IsAnimating() const { return isAnimating; }

    void Start() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    friend struct Describe<TweenAnimator>;
    using Items = std::vector<TweenAnimationItem>;

    void PlayTransition(Items& items, void (TweenAnimationItem::*tidy)(), Callback onComplete);
    void CompleteNamed(std::string const& animationName, bool movedOwnObjects);
    Vector2 CanvasSize() const;

    bool autoStart = false;
    bool singleAnimation = false; // nothing is put back for another time
    Items namedItemList;
    Items enterItemList;
    Items exitItemList;

    TweenCollection transitionTweens;
    TweenCollection namedTweens;
    std::string namedAnimation;
    bool started = false;
    bool isAnimating = false;
};
