// A bar that fills toward a maximum, with "3 / 10", a percentage or a text of the screen's own on it.
#pragma once
#include "engine/controls/Slider.h"
#include "engine/frame/Routine.h"
#include "ui/tween/TweenCollection.h"

class Image;
class Particles;
class Text;

class ProgressBar : public Component {
public:
    void Initialize(float maximum);
    void SetMaxProgress(float maximum) { slider->SetMax(maximum); }
    void SetProgress(float progress);
    float Progress() const { return slider->Value(); }
    float MaxProgress() const { return slider->Max(); }

    void AnimateProgress(float end, float duration, std::function<void(float)> onProgressUpdate = {},
                         Callback onComplete = {}, float speedMultiplier = 1);
    void CancelProgressAnimation();
    void SetParticlesActive(bool active);

    // These take the place of the count until `CancelTextOverride`.
    void SetText(std::string_view text);
    void SetCyclingText(std::vector<std::string> texts, float secondsPerText);
    void KillCyclingTextCoroutine() { textCycle.Stop(); }
    void CancelTextOverride() { textOverrideEnabled = false; }

private:
    friend struct Describe<ProgressBar>;

    std::string CountText() const;
    Routine CycleProgressBarText(std::vector<std::string> texts, float secondsPerText);

    Ref<Slider> slider;
    Ref<Text> progressCount;
    Ref<Particles> progressSliderParticles;
    Ref<Image> colorChangingImage; // turns from one colour to the other while the bar fills to its end
    Color startColor;
    Color completeColor;
    bool percentage = false;

    bool animatingTowardComplete = false;
    float initialAnimValue = 0;
    bool textOverrideEnabled = false;
    RoutineHandle textCycle;
    RunningTween progressAnimation;
};
