// One prize wheel. It turns slowly by itself; once a spin has paid out it speeds up, slows down and stops on the slice
// of the prize, while each slice that passes knocks the arrow.
#pragma once
#include "core/chance/Random.h"
#include "engine/frame/Event.h"
#include "engine/objects/Component.h"
#include "events/spinners/records/HighlightedSpinner.h"
#include "ui/tween/TweenCollection.h"

class ItemAmountDisplay;
class Text;

class HighlightedSpinnerWheelView : public Component {
public:
    void Initialize(Model::HighlightedSpinnerRewards const& rewards, Model::HighlightedSpinnerLangs const& langs);

    void IdleSpin();
    // A prize that no slice shows ends the landing at once.
    void LandOn(Model::ItemAmountWithData const& reward);
    void StopSpinning();
    Event<> StoppedSpinningEvent;

    // Above what covers the rest of the page while it lands.
    void BringForwardInCanvas();
    void SendBackInCanvas();
    // Where a prize flies from.
    SceneObject& TopSliceRewardLayoutRect() const;

    int IndexOfTopSliceAtWheelRotation(float degrees) const;
    void Update() override;

private:
    friend struct Describe<HighlightedSpinnerWheelView>;

    void TweenAngularVelocity(float to, float seconds, Ease ease, Callback onComplete = {});
    void SpinSlices();
    void StopSpinningOnSpecificSlice();
    bool CanArrowBeStruck() const;
    void KnockArrow();
    void StopAnyArrowTween();

    std::vector<Ref<ItemAmountDisplay>> sliceDisplays;
    Ref<SceneObject> sliceContainer;
    Ref<SceneObject> arrowContainer;
    Ref<Text> spinnerCenterText;
    float fastSpinClockwiseDegreePerSecond = 0;
    float slowSpinClockwiseDegreePerSecond = 0;
    float idleClockwiseSpinDegreePerSecond = 0;
    float currentAngularVelocityInDegreePerSecond = 0;

    float degreesPerSlice = 45;
    Random random{Torvick::Rand().Next(std::numeric_limits<int>::max())};
    std::vector<Model::ItemAmountWithData> sliceItems;
    RunningTween currentAngularVelocityTween;
    RunningTween arrowInAirGoingUpAnimation;
    RunningTween arrowInAirComingDownAnimation;
    float currentWheelRotationInDegrees = 0;
    std::optional<int> sliceToStopOn;
    float glideAngleInDegrees = 0;
    std::optional<int> parentCanvasOriginalSortOrder;
};
