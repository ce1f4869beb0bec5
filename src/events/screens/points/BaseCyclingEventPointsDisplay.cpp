/*
 * Shows one entry of a list at a time and fades to the next, either repeatedly or once on request.
 * Both ways run as a routine held in `cycling`, so one excludes the other. Initialize stops a
 * running routine before it replaces the entries, and OnEnable starts again with the stored ones.
 */
#include "events/screens/points/BaseCyclingEventPointsDisplay.h"

#include "ui/ScreenKit.h"
#include "ui/tween/TweenHelper.h"

namespace View {

void BaseCyclingEventPointsDisplay::Initialize(Entries pointsData, DisplayProperties newProperties,
                                               bool keepCurrentDisplayIndex) {
    // Must come before the entries are replaced: stopping in mid-turn sets up the current entry
    // from the old list, where the index is still valid.
    StopAutoCycling();
    pointsDisplayDatas = std::move(pointsData);
    properties = newProperties;
    // A kept index must fit the new list: 2 stays with three entries, but becomes 0 with two.
    if (!keepCurrentDisplayIndex || currentDisplayIdx >= pointsDisplayDatas.size()) currentDisplayIdx = 0;
    if (pointsDisplayDatas.empty()) return;
    SetupForItemAmount(CurrentlyDisplayedData());
    if (properties.PerformAutoCycling) BeginAutoCyclingIfStopped();
}

void BaseCyclingEventPointsDisplay::OnEnable() { Initialize(pointsDisplayDatas, properties, true); }

bool BaseCyclingEventPointsDisplay::CanStartTurning() const {
    // A single entry has nothing to turn to, and an inactive object is refused.
    return !cycling.Running() && pointsDisplayDatas.size() > 1 && Owner().ActiveInHierarchy();
}

void BaseCyclingEventPointsDisplay::BeginAutoCyclingIfStopped() {
    if (CanStartTurning()) cycling = StartRoutine(Cycle());
}

void BaseCyclingEventPointsDisplay::RestartAutoCyclingFromFirstElement() {
    Initialize(pointsDisplayDatas, properties, false);
}

// A turn that is cut short ends on its entry, fully seen.
void BaseCyclingEventPointsDisplay::StopAutoCycling() {
    std::exchange(cycling, {}).Stop();
    // Between turns the entry is already fully visible, so there is nothing to repair.
    if (!std::exchange(turning, false)) return;
    fade.Cancel();
    canvasGroup->SetAlpha(1);
    if (Owner().ActiveInHierarchy()) SetupForItemAmount(CurrentlyDisplayedData());
}

bool BaseCyclingEventPointsDisplay::AnimateToNextIfStopped(Callback onComplete) {
    if (!CanStartTurning()) return false;
    cycling = StartRoutine(TurnOnce(std::move(onComplete)));
    return true;
}

Routine BaseCyclingEventPointsDisplay::Cycle() {
    // The start delay applies once, so the first turn comes after it plus one cycle wait.
    co_await Seconds(properties.CycleAnimStartDelay);
    for (;;) {
        co_await Seconds(animConfig.CycleWaitTime);
        co_await Turn();
    }
}

Routine BaseCyclingEventPointsDisplay::TurnOnce(Callback onComplete) {
    co_await Turn();
    // Cleared before the callback, so that the callback can start another turn.
    cycling = {};
    SafeInvoke(onComplete);
}

Routine BaseCyclingEventPointsDisplay::Turn() {
    turning = true;
    // The index moves before the fade, so a turn cut short lands on the new entry. With three
    // entries, 2 goes to (2 + 1) % 3 = 0.
    currentDisplayIdx = (currentDisplayIdx + 1) % pointsDisplayDatas.size();
    fade = Tweens::Alpha(canvasGroup->Owner(), 0, animConfig.TimeToFadeOut);
    co_await Seconds(animConfig.TimeToFadeOut);
    // The content is swapped after the fade-out time, when the old entry should no longer be seen.
    SetupForItemAmount(CurrentlyDisplayedData());
    fade.Cancel();
    fade = Tweens::Alpha(canvasGroup->Owner(), 1, animConfig.TimeToFadeIn);
    if (SceneObject* const icon = GetImage()) TweenHelper::PopForAttention(*icon, 1.15f, animConfig.TimeToFadeInFlash);
    // Waits for the longer of the two effects, so the turn does not count as finished while the
    // icon still pops.
    co_await Seconds(std::max(animConfig.TimeToFadeIn, animConfig.TimeToFadeInFlash));
    turning = false;
}

}
