// The one queue that plays the results, and the two ways to hurry it: a tap anywhere ends the section that is playing,
// and the skip button runs on to the next major checkpoint. The parts of the screen add their steps to it.
#pragma once
#include "core/flow/ActionQueue.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

class JButton;
class TweenAnimator;
struct Sprite;

class ResultsSequence : public Component {
public:
    using Condition = SkippableActionQueue::Condition;

    SkippableActionQueue Queue{*this};

    void Initialize();
    // Multiplies durations.
    float AnimationSpeedMultiplier() const { return speed; }
    TweenAnimator& Transitioner() const { return *tweenTransitioner; }
    static bool EligibleToSkipAnimations();
    // Chooses the richer flights.
    static bool Polished();

    // Steps. Each goes onto `Queue` unless it is given another one.
    void QueueAction(Callback action, Condition condition = {});
    void QueueDelay(float seconds, Condition condition = {});
    // A named animation of the template, which a skip cancels.
    void QueueAnimation(std::string const& name, float factor, Condition condition = {});
    void QueueAnimation(SkippableActionQueue& queue, std::string const& name, float factor, Condition condition = {});

    // Icons that fly from `Source` to `Destination`; more than a handful are not shown.
    struct Flight {
        std::string Animation;
        std::int64_t Amount = 0;
        Ref<Utilities::MultiPrefabInstantiator> Source;
        Ref<SceneObject> Destination;
        std::shared_ptr<Sprite const> Icon;
    };
    void QueueFlight(SkippableActionQueue& queue, Flight const& flight, Condition condition = {});

    // The two ends of a section that a tap may cut short, where that setting allows it. The queue is a member of
    // a part of this screen.
    void QueueIntermediateCheckpointSkipButton(SkippableActionQueue& queue, std::string_view setting);
    void QueueIntermediateSkipButtonCheckpoint(SkippableActionQueue& queue);
    void QueueMajorUnskippableCheckpoint();
    void QueueSkipAllButtonDisappearAnimation();
    // Who has pressed the skip button has skipped what follows as well, up to the next checkpoint.
    void QueueSkipForWhoSkippedAll();
    // What plays from now on was asked for.
    void ForgetSkip() { skippedAll = false; }
    bool SkippedAll() const { return skippedAll; }
    // False from a press of the skip button until the next major checkpoint.
    Condition NotSkippingAll() const;

private:
    friend struct Describe<ResultsSequence>;
    void PlayFlyingIconAnimation(Flight const& flight, Callback onComplete);
    void OnSkipAllButtonPressed();
    void HideFullscreenButton();

    Ref<TweenAnimator> tweenTransitioner;
    Ref<JButton> fullscreenButton;
    Ref<JButton> skipAllButton;
    float speed = 1;
    bool intermediateCheckpointsActive = true;
    bool skippedAll = false;
};
