/*
 * Turns a wheel by an angular velocity that tweens change and Update applies each frame.
 * Initialize must come first, since it sets the prizes and the slice width that landing relies on.
 * LandOn queues the changes of speed and only then names the slice to stop on; from there Update
 * watches for that slice, stops the wheel and raises StoppedSpinningEvent. The slice index, worked
 * out from the rotation alone, serves the knocks of the arrow, the stop and the place a prize
 * flies from.
 */
#include "events/spinners/screens/HighlightedSpinnerWheelView.h"

#include "engine/frame/Time.h"
#include "engine/layout/Canvas.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<HighlightedSpinnerWheelView> {
    using Self = HighlightedSpinnerWheelView;
    static constexpr std::string_view name = "HighlightedSpinnerWheelView";
    static constexpr FieldList fields{
        Member<&Self::sliceDisplays>,
        Member<&Self::sliceContainer>,
        Member<&Self::arrowContainer>,
        Member<&Self::spinnerCenterText>,
        Member<&Self::fastSpinClockwiseDegreePerSecond>,
        Member<&Self::slowSpinClockwiseDegreePerSecond>,
        Member<&Self::idleClockwiseSpinDegreePerSecond>,
    };
};
template struct Registered<HighlightedSpinnerWheelView>;

void HighlightedSpinnerWheelView::Initialize(Model::HighlightedSpinnerRewards const& rewards,
                                             Model::HighlightedSpinnerLangs const& langs) {
    sliceItems.clear();
    // The shorter list sets the limit: with 8 displays and 6 rewards, the last two displays are
    // left as they are and LandOn cannot choose them.
    for (std::size_t i = 0; i < std::min(sliceDisplays.size(), rewards.Rewards.size()); ++i) {
        sliceItems.push_back(rewards.Rewards[i].Rewards);
        sliceDisplays[i]->Initialize(sliceItems.back());
    }
    // Counted from the displays and not the rewards, as the slices share the full circle: 8
    // displays give 45 degrees each.
    degreesPerSlice = 360 / static_cast<float>(sliceDisplays.size());
    // Taken from the scene, so that the first frame turns on from where the wheel stands.
    currentWheelRotationInDegrees = sliceContainer->Transform().Rotation();
    spinnerCenterText->SetText(TranslationStore::GetText(langs.SpinnerCenterDecorReference));
}

// Changes of speed.

void HighlightedSpinnerWheelView::TweenAngularVelocity(float to, float seconds, Ease ease, Callback onComplete) {
    // Any new change of speed calls off a pending stop, which is why LandOn sets the slice after
    // its last tween.
    sliceToStopOn.reset();
    currentAngularVelocityTween.Cancel();
    auto tween = Tweens::Value(Owner(), currentAngularVelocityInDegreePerSecond, to, seconds,
                               [this](float speed) { currentAngularVelocityInDegreePerSecond = speed; });
    if (tween) tween->SetEase(ease).SetOnComplete(std::move(onComplete));
    currentAngularVelocityTween = RunningTween(tween);
}

void HighlightedSpinnerWheelView::IdleSpin() {
    TweenAngularVelocity(idleClockwiseSpinDegreePerSecond, 2, Ease::InOutCubic);
}

// Looks the prize up by equality, so the first of two equal slices is taken. The landing then
// takes about three seconds of speed changes before the wheel starts looking for its slice.
void HighlightedSpinnerWheelView::LandOn(Model::ItemAmountWithData const& reward) {
    currentAngularVelocityTween.Cancel();
    auto const slice = std::ranges::find(sliceItems, reward);
    if (slice == sliceItems.end()) {
        StopSpinning();
        return StoppedSpinningEvent.Raise();
    }
    int const index = static_cast<int>(slice - sliceItems.begin());
    ActionQueue queue(*this);
    // The speed is a function, called when its step begins and not when it is queued.
    auto const change = [&](auto speed, float seconds, Ease ease) {
        queue.Enqueue(
            [this, speed, seconds, ease](Callback resume) { TweenAngularVelocity(speed(), seconds, ease, resume); });
    };
    // Has to be read late: it tweens from the current speed to itself, which keeps the wheel
    // steady for the length of the step.
    auto const hold = [this] { return currentAngularVelocityInDegreePerSecond; };
    change([this] { return fastSpinClockwiseDegreePerSecond; }, 1, Ease::InBack);
    change(hold, 0.5f, Ease::Linear);
    change([this] { return slowSpinClockwiseDegreePerSecond; }, 1, Ease::InSine);
    change(hold, 0.5f, Ease::Linear);
    queue.EnqueueImmediateConsuming([this, index] {
        sliceToStopOn = index;
        // Between 0.2 and 0.8 of a slice, so with slices of 45 degrees the glide is 9 to 36
        // degrees and the wheel does not always rest at the same spot.
        glideAngleInDegrees = (0.2f + 0.6f * static_cast<float>(random.NextDouble())) * degreesPerSlice;
    });
    queue.Start();
}

void HighlightedSpinnerWheelView::StopSpinning() {
    currentAngularVelocityTween.Cancel();
    StopAnyArrowTween();
    sliceToStopOn.reset();
    currentAngularVelocityInDegreePerSecond = 0;
}

// Turning.

int HighlightedSpinnerWheelView::IndexOfTopSliceAtWheelRotation(float degrees) const {
    // Slices are centred on their angles, hence the added half. With 8 slices, a rotation of 330
    // gives 30 / 45 + 0.5 = 1.17, so slice 1; a rotation of 0 gives 8.5, which the remainder folds
    // back to slice 0.
    float turned = std::fmod(degrees, 360.0f);
    if (turned < 0) turned += 360;
    return static_cast<int>((360 - turned) / degreesPerSlice + 0.5f) % static_cast<int>(sliceDisplays.size());
}

void HighlightedSpinnerWheelView::Update() {
    if (currentAngularVelocityInDegreePerSecond == 0 && !sliceToStopOn) return;
    // Must be read before SpinSlices moves the wheel, as a knock is due only when the index
    // differs afterwards.
    int const before = IndexOfTopSliceAtWheelRotation(currentWheelRotationInDegrees);
    SpinSlices();
    if (IndexOfTopSliceAtWheelRotation(currentWheelRotationInDegrees) != before && CanArrowBeStruck()) KnockArrow();
    if (sliceToStopOn) StopSpinningOnSpecificSlice();
}

void HighlightedSpinnerWheelView::SpinSlices() {
    // A positive speed is clockwise and lowers the rotation, so the slices come to the top in
    // rising order.
    currentWheelRotationInDegrees -= Time::Delta() * currentAngularVelocityInDegreePerSecond;
    if (currentWheelRotationInDegrees < 0) currentWheelRotationInDegrees += 360;
    sliceContainer->Transform().SetRotation(currentWheelRotationInDegrees);
}

void HighlightedSpinnerWheelView::StopSpinningOnSpecificSlice() {
    // Past its leading edge by the glide, and not yet past the other one: else it takes another turn.
    for (float const glide : {glideAngleInDegrees, 0.0f})
        if (IndexOfTopSliceAtWheelRotation(currentWheelRotationInDegrees + glide) != sliceToStopOn) return;
    // Stopping clears the speed and the slice before the event goes out, so a listener may start a
    // new spin without having it undone here. For slice 1 of 8 and a glide of 9, this is reached
    // at rotations from 328.5 down to just above 292.5.
    StopSpinning();
    StoppedSpinningEvent.Raise();
}

// The arrow.

bool HighlightedSpinnerWheelView::CanArrowBeStruck() const {
    // An arrow on its way up is left alone, or fast slices would keep restarting it; one that is
    // falling may be struck again.
    return !arrowInAirGoingUpAnimation || arrowInAirComingDownAnimation;
}

void HighlightedSpinnerWheelView::KnockArrow() {
    float const speed = currentAngularVelocityInDegreePerSecond;
    // The faster the wheel, the wider the swing: 100 degrees per second give 10 degrees, 200 give
    // 15.
    float const swing = (speed / 20 + 5) * (speed > 0 ? 1.0f : speed < 0 ? -1.0f : 0.0f);
    StopAnyArrowTween();
    // Idling is silent, or the page would tick for ever.
    if (speed > 2 * idleClockwiseSpinDegreePerSecond) SoundManager::PlaySound("wheel-tick");
    auto up = Tweens::Rotate(*arrowContainer, swing, 0.5f);
    if (!up) return;
    up->SetEase(Ease::OutCubic).SetOnComplete([this] {
        arrowInAirComingDownAnimation = RunningTween(Tweens::Rotate(*arrowContainer, 0, 0.5f));
    });
    arrowInAirGoingUpAnimation = RunningTween(up);
}

void HighlightedSpinnerWheelView::StopAnyArrowTween() {
    // The members are emptied as well as cancelled, because CanArrowBeStruck reads them.
    std::exchange(arrowInAirGoingUpAnimation, {}).Cancel();
    std::exchange(arrowInAirComingDownAnimation, {}).Cancel();
    arrowContainer->Transform().SetRotation(0);
}

// Its place.

void HighlightedSpinnerWheelView::BringForwardInCanvas() {
    auto* const canvas = Canvas::Of(Owner());
    if (!canvas) return;
    // Kept from the first call only; a second one would otherwise store the raised order as the
    // original.
    if (!parentCanvasOriginalSortOrder) parentCanvasOriginalSortOrder = canvas->SortingOrder();
    canvas->SetSortingOrder(20);
}

void HighlightedSpinnerWheelView::SendBackInCanvas() {
    if (auto* const canvas = Canvas::Of(Owner()); canvas && parentCanvasOriginalSortOrder)
        canvas->SetSortingOrder(*parentCanvasOriginalSortOrder);
}

SceneObject& HighlightedSpinnerWheelView::TopSliceRewardLayoutRect() const {
    int const top = IndexOfTopSliceAtWheelRotation(currentWheelRotationInDegrees);
    return sliceDisplays[static_cast<std::size_t>(top)]->ItemLayoutRect().Owner();
}
