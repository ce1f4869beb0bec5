/*
 * Drives a slider along with an optional count, particles and a tinted image. Values reach the
 * slider, count and tint through SetProgress, whether set directly or by the steps of
 * AnimateProgress. A text of the screen's own raises a flag that keeps SetProgress away from the
 * count.
 */
#include "ui/progress/ProgressBar.h"

#include "engine/motion/Particles.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<ProgressBar> {
    static constexpr std::string_view name = "ProgressBar";
    // The code tests the three optional parts before it uses them. It doesn't test the slider,
    // which must be set.
    static constexpr FieldList fields{
        Member<&ProgressBar::slider>,
        Member<&ProgressBar::progressCount, Optional>,
        Member<&ProgressBar::progressSliderParticles, Optional>,
        Member<&ProgressBar::colorChangingImage, Optional>,
        Member<&ProgressBar::startColor>,
        Member<&ProgressBar::completeColor>,
        Member<&ProgressBar::percentage>,
    };
};
template struct Registered<ProgressBar>;

void ProgressBar::Initialize(float maximum) {
    SetMaxProgress(maximum);
    SetParticlesActive(false);
}

void ProgressBar::SetProgress(float progress) {
    slider->SetValue(progress);
    if (progressCount && !textOverrideEnabled) progressCount->SetText(CountText());
    if (!animatingTowardComplete || !colorChangingImage) return;
    // The tint follows the way from where the run began, not from zero. With a start of 4 and a
    // maximum of 10, a progress of 7 gives 3 / 6, half of each colour. A run that began at the
    // maximum has no way to go and counts as done, which also avoids dividing by zero.
    float const way = MaxProgress() - initialAnimValue;
    float const done = way > 0 ? std::clamp((progress - initialAnimValue) / way, 0.f, 1.f) : 1;
    colorChangingImage->SetTint(Lerp(startColor, completeColor, done));
}

std::string ProgressBar::CountText() const {
    if (percentage) return TextFormatter::Percent(slider->NormalizedValue());
    return TextFormatter::CommaFraction(ToInteger<std::int64_t>(Progress()), ToInteger<std::int64_t>(MaxProgress()));
}

void ProgressBar::AnimateProgress(float end, float duration, std::function<void(float)> onProgressUpdate,
                                  Callback onComplete, float speedMultiplier) {
    SetParticlesActive(true);
    // SetProgress reads both fields for the tint, so they are set before the first step.
    initialAnimValue = Progress();
    animatingTowardComplete = end >= MaxProgress();
    auto const step = [this, onProgressUpdate](float progress) {
        SetProgress(progress);
        if (onProgressUpdate) onProgressUpdate(progress);
    };
    progressAnimation = Tweens::Value(Owner(), Progress(), end, duration * speedMultiplier, step)
                            ->SetEase(Ease::OutQuart)
                            .SetOnComplete([=, this] {
                                // Lands on the exact end without another onProgressUpdate. The
                                // callback comes last, so a run that it starts keeps its
                                // particles.
                                SetProgress(end);
                                SetParticlesActive(false);
                                SafeInvoke(onComplete);
                            });
}

void ProgressBar::CancelProgressAnimation() {
    progressAnimation.Cancel();
    SetParticlesActive(false);
}

void ProgressBar::SetParticlesActive(bool active) {
    if (progressSliderParticles) progressSliderParticles->SetEmitting(active);
}

void ProgressBar::SetText(std::string_view text) {
    textOverrideEnabled = true;
    if (progressCount) progressCount->SetText(text);
}

void ProgressBar::SetCyclingText(std::vector<std::string> texts, float secondsPerText) {
    textOverrideEnabled = true;
    // Stopped first, or two cycles would write over each other's texts.
    KillCyclingTextCoroutine();
    textCycle = StartRoutine(CycleProgressBarText(std::move(texts), secondsPerText));
}

// The texts come by value because the routine outlives the call that starts it and needs them
// after each wait.
Routine ProgressBar::CycleProgressBarText(std::vector<std::string> texts, float secondsPerText) {
    for (std::string const& text : texts) {
        SetText(text);
        co_await Seconds(secondsPerText);
    }
}
