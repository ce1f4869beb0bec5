/*
 * Builds the steps of the results queue and lets the player skip them. A step is given with a way
 * to cancel it where a skip must tidy up. Two flags separate the kinds of skip:
 * intermediateCheckpointsActive is cleared by the skip button and set again behind a major
 * checkpoint, while skippedAll lasts until ForgetSkip. Initialize has to run before steps are
 * added, because callers read the speed while they build theirs.
 */
#include "match/results/screens/ResultsSequence.h"

#include "app/Quizora.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "lobby/FasterAnimationsSettingsHandler.h"
#include "player/User.h"
#include "ui/ScreenKit.h"
#include "ui/animators/FlyingObject.h"
#include "ui/buttons/JButton.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenAnimator.h"

template <> struct Describe<ResultsSequence> {
    static constexpr std::string_view name = "ResultsSequence";
    static constexpr FieldList fields{
        Member<&ResultsSequence::tweenTransitioner>,
        Member<&ResultsSequence::fullscreenButton>,
        Member<&ResultsSequence::skipAllButton>,
    };
};
template struct Registered<ResultsSequence>;

void ResultsSequence::Initialize() {
    speed = FasterAnimationsSettingsHandler().ResultsAnimationSpeed();
    HideFullscreenButton();
    skipAllButton->SetActive(SettingsStore::GetBool(Model::Settings::RESULTS_ALLOW_SKIP_ALL_RESULTS_SCREEN) &&
                             EligibleToSkipAnimations());
    skipAllButton->SetAction([this] { OnSkipAllButtonPressed(); });
}

bool ResultsSequence::EligibleToSkipAnimations() {
    return ABTests::IsActive(ABTests::RESULTS_ANIMATION_SKIP) &&
           Quizora::User->Level >= SettingsStore::GetInt(Model::Settings::RESULTS_MIN_SKIP_ANIMATION_LEVEL);
}

bool ResultsSequence::Polished() { return ABTests::IsActive(ABTests::UX_POLISHED_REWARDS_SCREEN_ANIMATIONS); }

// Steps.

void ResultsSequence::QueueAction(Callback action, Condition condition) {
    Queue.EnqueueImmediateConsuming(std::move(action), std::move(condition));
}

void ResultsSequence::QueueDelay(float seconds, Condition condition) {
    Queue.EnqueueDelay(*this, seconds, std::move(condition));
}

void ResultsSequence::QueueAnimation(std::string const& name, float factor, Condition condition) {
    QueueAnimation(Queue, name, factor, std::move(condition));
}

void ResultsSequence::QueueAnimation(SkippableActionQueue& queue, std::string const& name, float factor,
                                     Condition condition) {
    // Both lambdas copy the name and factor, because they run long after this call has returned.
    // The queue goes on when the animation calls resume.
    queue.Enqueue([=, this](Callback resume) { tweenTransitioner->PlayAnimationByName(name, resume, factor); },
                  [=, this] { tweenTransitioner->CancelNamedAnimation(name, true); }, std::move(condition));
}

void ResultsSequence::QueueFlight(SkippableActionQueue& queue, Flight const& flight, Condition condition) {
    queue.Enqueue([=, this](Callback resume) { PlayFlyingIconAnimation(flight, resume); },
                  [=, this] {
                      tweenTransitioner->CancelNamedAnimation(flight.Animation, true);
                      // A skip clears the icons itself and does not count on the landing callback
                      // to do it.
                      flight.Source->DestroyAllObjects();
                  },
                  std::move(condition));
}

void ResultsSequence::PlayFlyingIconAnimation(Flight const& flight, Callback onComplete) {
    // The minimum is taken in 64 bits, so a huge amount is capped before it is narrowed. An amount
    // of 250 flies 10 icons, or 15 when polished, and an amount of 3 flies 3.
    auto const count = static_cast<int>(std::min<std::int64_t>(flight.Amount, Polished() ? 15 : 10));
    for (FlyingObject* const icon : flight.Source->InstantiateMany<FlyingObject>(count)) {
        icon->SetSprite(flight.Icon);
        if (!Polished()) continue;
        icon->Transform().SetScale({1.1f, 1.1f});
        icon->PlayEffectOnTarget(*flight.Destination);
    }
    // Holds its own copies, since it runs at the end of the animation, when the flight reference
    // may no longer be valid. With a count of zero the animation still plays, but without the
    // sound.
    auto const land = [source = flight.Source, count, onComplete] {
        if (count > 0) SoundManager::PlaySound("star");
        source->DestroyAllObjects();
        SafeInvoke(onComplete);
    };
    tweenTransitioner->PlayAnimationByName(flight.Animation, nullptr, flight.Destination.Get(), land, speed);
}

// Skipping.

void ResultsSequence::QueueIntermediateCheckpointSkipButton(SkippableActionQueue& queue, std::string_view setting) {
    if (!SettingsStore::GetBool(setting)) return;
    // The step must not keep its own queue alive, so it is found again where its owner keeps it.
    auto const offerSkip = [this, &queue] {
        fullscreenButton->SetActive(true);
        // The button is hidden before the skip, so a second tap cannot skip the following section
        // too.
        fullscreenButton->SetAction([this, &queue] {
            HideFullscreenButton();
            queue.SkipToNextCheckpoint();
        });
    };
    queue.EnqueueImmediateConsuming(offerSkip, &EligibleToSkipAnimations);
}

void ResultsSequence::QueueIntermediateSkipButtonCheckpoint(SkippableActionQueue& queue) {
    // Covers the section that played to its end untapped: the button has to go before the next
    // section starts. The checkpoint behind it does not count while the skip button is running on.
    queue.EnqueueImmediateConsuming([this] { HideFullscreenButton(); });
    queue.EnqueueSkipCheckpoint(NotSkippingAll());
}

void ResultsSequence::HideFullscreenButton() {
    fullscreenButton->RemoveActions();
    fullscreenButton->SetActive(false);
}

// This checkpoint has no condition, so the skip button stops here too. The flag is restored behind
// it; in front of it, the step would lie within the stretch being skipped.
void ResultsSequence::QueueMajorUnskippableCheckpoint() {
    Queue.EnqueueSkipCheckpoint();
    QueueAction([this] { intermediateCheckpointsActive = true; });
}

void ResultsSequence::QueueSkipAllButtonDisappearAnimation() {
    Queue.Enqueue([this](Callback resume) {
        // After a press the exit animation is left out, but the step below still switches the
        // button off.
        if (skippedAll) return resume();
        tweenTransitioner->PlayAnimationByName("skipall_button_exit", resume);
    });
    QueueAction([this] { skipAllButton->SetActive(false); });
}

void ResultsSequence::QueueSkipForWhoSkippedAll() {
    // Just one of the two is called, because the skip itself moves the queue on.
    Queue.Enqueue([this](Callback resume) { skippedAll ? Queue.SkipToNextCheckpoint() : resume(); });
}

ResultsSequence::Condition ResultsSequence::NotSkippingAll() const {
    // Reads the flag whenever the condition is asked, not when the step is queued.
    return [this] { return intermediateCheckpointsActive; };
}

void ResultsSequence::OnSkipAllButtonPressed() {
    skipAllButton->SetInteractable(false);
    skipAllButton->RemoveActions();
    // Both flags must be set before the skip, or it would stop at the next intermediate
    // checkpoint.
    intermediateCheckpointsActive = false;
    skippedAll = true;
    Queue.SkipToNextCheckpoint();
}
