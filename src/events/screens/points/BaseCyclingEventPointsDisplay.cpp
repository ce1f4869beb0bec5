#include "events/screens/points/BaseCyclingEventPointsDisplay.h"

#include "engine/frame/Time.h"
#include "ui/ScreenKit.h"

namespace View {

void BaseCyclingEventPointsDisplay::Initialize(Entries entries, DisplayProperties newProperties,
                                               bool keepCurrentDisplayIndex) {
    StopAutoCycling();
    pointsDisplayDatas = std::move(entries);
    properties = newProperties;
    if (!keepCurrentDisplayIndex || currentDisplayIdx >= pointsDisplayDatas.size()) currentDisplayIdx = 0;
    if (pointsDisplayDatas.empty()) return;
    SetupForItemAmount(CurrentlyDisplayedData());
    if (properties.PerformAutoCycling) BeginAutoCyclingIfStopped();
}

void BaseCyclingEventPointsDisplay::OnEnable() {
    if (properties.PerformAutoCycling) BeginAutoCyclingIfStopped();
}

void BaseCyclingEventPointsDisplay::BeginAutoCyclingIfStopped() {
    if (CanStartTurning()) cycling = StartRoutine(Cycle());
}

void BaseCyclingEventPointsDisplay::AnimateToNextIfStopped(Callback onComplete) {
    if (CanStartTurning()) cycling = StartRoutine(TurnOnce(std::move(onComplete)));
}

void BaseCyclingEventPointsDisplay::RestartAutoCyclingFromFirstElement() {
    Initialize(pointsDisplayDatas, properties, false);
}

// A turn that is cut short must not leave the display half faded, or with the entry before.
void BaseCyclingEventPointsDisplay::StopAutoCycling() {
    std::exchange(cycling, {}).Stop();
    if (!alphaAtRest) return;
    canvasGroup->SetAlpha(*std::exchange(alphaAtRest, std::nullopt));
    SetupForItemAmount(CurrentlyDisplayedData());
}

bool BaseCyclingEventPointsDisplay::CanStartTurning() const {
    return !cycling.Running() && pointsDisplayDatas.size() >= 2 && Owner().ActiveInHierarchy();
}

Routine BaseCyclingEventPointsDisplay::Cycle() {
    co_await Seconds(properties.CycleAnimStartDelay);
    while (true) {
        co_await Seconds(animConfig.CycleWaitTime);
        co_await Turn();
    }
}

Routine BaseCyclingEventPointsDisplay::TurnOnce(Callback onComplete) {
    co_await Turn();
    cycling = {};
    SafeInvoke(onComplete);
}

Routine BaseCyclingEventPointsDisplay::Turn() {
    currentDisplayIdx = (currentDisplayIdx + 1) % pointsDisplayDatas.size();
    float const alpha = alphaAtRest.emplace(canvasGroup->Alpha());
    co_await Fade(alpha, 0, animConfig.TimeToFadeAway);
    SetupForItemAmount(CurrentlyDisplayedData());
    if (SceneObject* const icon = GetImage()) {
        icon->Transform().SetScale({1.3f, 1.3f});
        Tweens::Scale(*icon, {1, 1}, animConfig.TimeToFadeInFlash)->SetEase(Ease::OutQuad);
    }
    co_await Fade(0, alpha, animConfig.TimeToFadeBack);
    alphaAtRest.reset();
    co_await Seconds(animConfig.TimeToFadeInFlash - animConfig.TimeToFadeBack);
}

Routine BaseCyclingEventPointsDisplay::Fade(float from, float to, float seconds) {
    for (float passed = 0; passed < seconds; passed += Time::Delta()) {
        canvasGroup->SetAlpha(std::lerp(from, to, passed / seconds));
        co_await NextFrame();
    }
    canvasGroup->SetAlpha(to);
}

}
