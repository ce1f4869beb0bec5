// A bar with markers where rewards wait. It fills from marker to marker and stops at each until the screen has
// celebrated it.
#pragma once
#include "ui/instantiators/MultiPrefabInstantiator.h"

class Slider;
class Text;

// A marker. Features derive their own from it.
class TieredSliderTier : public Component {
public:
    int ProgressValue() const { return progressValue; }
    void SetProgressValue(int value) { progressValue = value; }
    void SetAnchor(float sliderValue, bool horizontal);
    virtual void SetCompletedState(bool /*initializingSlider*/) {}

private:
    int progressValue = 0;
};

class TieredSlider : public Component {
public:
    // Gets the marker, its index, the cycle and the progress, and gives the marker its value and looks.
    template <class T> using TierInitializer = std::function<void(T&, int index, int cycle, int progress)>;
    template <class T> using TierAction = std::function<void(T&)>;

    template <class T> void Initialize(int newProgress, int numberOfTiers, int currentCycle,
                                       TierInitializer<T> initializer, TierAction<T> onPositionTier = {}) {
        MakeTiers(numberOfTiers);
        Refresh<T>(newProgress, currentCycle, std::move(initializer), std::move(onPositionTier));
    }
    template <class T>
    void Refresh(int newProgress, int currentCycle, TierInitializer<T> initializer, TierAction<T> onPositionTier = {}) {
        progress = newProgress;
        for (int index = 0; auto const& tier : tiers) {
            initializer(dynamic_cast<T&>(*tier), index++, currentCycle, progress);
            if (progress >= tier->ProgressValue()) tier->SetCompletedState(true);
        }
        for (auto const& tier : tiers) {
            Place(*tier);
            if (onPositionTier) onPositionTier(dynamic_cast<T&>(*tier));
        }
        UpdateSliderValue();
        UpdateProgressText();
    }

    // `onTierReached` calls the callback it gets when the bar may go on.
    template <class T> void AnimateProgress(int newProgress, float animationTime, Callback onComplete,
                                            std::function<void(T&, Callback)> onTierReached,
                                            std::function<void(float)> onProgressChange = {}) {
        auto const reached = [onTierReached](TieredSliderTier& tier, Callback goOn) {
            onTierReached ? onTierReached(dynamic_cast<T&>(tier), goOn) : goOn();
        };
        Animate({newProgress, animationTime, std::move(onComplete), reached, std::move(onProgressChange)});
    }

    int Progress() const { return progress; }
    void SetProgress(int to) { progress = to; }
    int TotalProgress() const { return tiers.empty() ? 0 : tiers.back()->ProgressValue(); }
    std::vector<Ref<TieredSliderTier>> const& Tiers() const { return tiers; }
    // The last one when all are reached.
    TieredSliderTier* GetNextTier(int from) const;
    TieredSliderTier* GetLastCompletedTier(int from) const;

    float SliderValue() const;
    float GetSliderValueForProgress(int value) const;
    float GetSliderValueForTier(TieredSliderTier const* tier) const;
    void UpdateSliderValue();
    void UpdateProgressText() { ShowCount(progress); }
    void SetInteractable(bool on);

private:
    friend struct Describe<TieredSlider>;

    struct Animation {
        int target;
        float seconds;
        Callback onComplete;
        std::function<void(TieredSliderTier&, Callback)> onTierReached;
        std::function<void(float)> onChange;
    };
    void MakeTiers(int count);
    void Place(TieredSliderTier& tier) const;
    void Animate(Animation const& animation);
    void ShowCount(int count);

    Ref<Utilities::MultiPrefabInstantiator> tierInstantiator;
    Ref<Text> progressText;
    Ref<Slider> progressSlider;
    float tierSpacingFactor = 0; // 0 is even, 1 quadratic
    bool valueBasedSpacing = false;

    std::vector<Ref<TieredSliderTier>> tiers;
    int progress = 0;
};
