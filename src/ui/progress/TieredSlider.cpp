/*
 * Places markers along a slider and moves the bar between them. Tier values must rise with the
 * index, because the searches and the total rely on that order. Progress is counted in the units
 * of the tiers, while the slider runs from 0 to 1, and GetSliderValueForProgress turns one into
 * the other. An animation goes in legs, each ending at the next tier or at the target.
 */
#include "ui/progress/TieredSlider.h"

#include "engine/controls/Slider.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<TieredSliderTier> {
    static constexpr std::string_view name = "TieredSliderTier";
    static constexpr FieldList<> fields{};
};
template struct Registered<TieredSliderTier>;

template <> struct Describe<TieredSlider> {
    static constexpr std::string_view name = "TieredSlider";
    static constexpr FieldList fields{
        Member<&TieredSlider::tierInstantiator>,  Member<&TieredSlider::progressText, Optional>,
        Member<&TieredSlider::progressSlider>,    Member<&TieredSlider::tierSpacingFactor>,
        Member<&TieredSlider::valueBasedSpacing>,
    };
};
template struct Registered<TieredSlider>;

static float ShareOf(int part, int whole) {
    // A whole of zero counts as full, so nothing divides by zero.
    return whole == 0 ? 1 : static_cast<float>(part) / static_cast<float>(whole);
}

// Both anchors get the same value on the bar's axis, which pins the marker to one point. The other
// axis keeps its own.
void TieredSliderTier::SetAnchor(float sliderValue, bool horizontal) {
    Vector2 min = Transform().AnchorMin();
    Vector2 max = Transform().AnchorMax();
    (horizontal ? min.x : min.y) = (horizontal ? max.x : max.y) = sliderValue;
    Transform().SetAnchors(min, max);
}

void TieredSlider::MakeTiers(int count) {
    progressSlider->SetMax(1);
    tierInstantiator->DestroyAllObjects();
    auto const made = tierInstantiator->InstantiateMany<TieredSliderTier>(count);
    tiers.assign(made.begin(), made.end());
}

void TieredSlider::Place(TieredSliderTier& tier) const {
    // With spacing by value this needs the last tier's value, so all tiers get their values before
    // the first is placed.
    tier.SetAnchor(GetSliderValueForTier(&tier), progressSlider->Direction() == SliderDirection::Right);
}

// Runs one leg and is called again for the next. With tiers at 10 and 30, a progress of 0 and a
// target of 20, the first leg ends at 10 and calls onTierReached. Its callback starts the leg to
// 20, which ends with onComplete. For a target of 10 that second call finds nothing left to do and
// completes at once.
void TieredSlider::Animate(Animation const& animation) {
    int const target = std::min(animation.target, TotalProgress());
    if (progress >= target) return void(SafeInvoke(animation.onComplete));
    Ref const tier(GetNextTier(progress));
    int const end = std::min(target, tier->ProgressValue());

    // The ends of the leg are fixed here, and `progress` keeps its old value until the leg is
    // over, since the count runs from it.
    auto const step = [=, this, from = SliderValue(), to = GetSliderValueForProgress(end)](float way) {
        progressSlider->SetValue(Lerp(from, to, way));
        ShowCount(ToInteger<int>(Lerp(static_cast<float>(progress), static_cast<float>(end), way)));
        if (animation.onChange) animation.onChange(SliderValue());
    };
    Tweens::Value(Owner(), 0.f, 1.f, animation.seconds, step)->SetEase(Ease::InOutQuad).SetOnComplete([=, this] {
        progress = end;
        UpdateSliderValue();
        UpdateProgressText();
        if (tier && end == tier->ProgressValue())
            animation.onTierReached(*tier, WhileAlive(*this, [=, this] { Animate(animation); }));
        else
            SafeInvoke(animation.onComplete);
    });
}

TieredSliderTier* TieredSlider::GetNextTier(int from) const {
    for (auto const& tier : tiers)
        if (tier->ProgressValue() > from) return tier.Get();
    return tiers.empty() ? nullptr : tiers.back().Get();
}

TieredSliderTier* TieredSlider::GetLastCompletedTier(int from) const {
    TieredSliderTier* last = nullptr;
    for (auto const& tier : tiers)
        if (tier->ProgressValue() <= from) last = tier.Get();
    return last;
}

// With even spacing, tiers at 10 and 30 lie at 0.5 and 1, so a value of 20 is half way between
// them, at 0.75. Beyond the last tier both neighbours are that tier, and the bar stays at its
// place.
float TieredSlider::GetSliderValueForProgress(int value) const {
    if (tiers.empty()) return 0;
    if (valueBasedSpacing) return ShareOf(value, TotalProgress());
    TieredSliderTier const* const last = GetLastCompletedTier(value);
    TieredSliderTier const* const next = GetNextTier(value);
    int const reached = last ? last->ProgressValue() : 0;
    return LerpClamped(GetSliderValueForTier(last), GetSliderValueForTier(next),
                       ShareOf(value - reached, next->ProgressValue() - reached));
}

float TieredSlider::GetSliderValueForTier(TieredSliderTier const* tier) const {
    if (!tier) return 0;
    if (valueBasedSpacing) return ShareOf(tier->ProgressValue(), TotalProgress());
    auto const index = std::ranges::find(tiers, tier, &Ref<TieredSliderTier>::Get) - tiers.begin();
    // The first of four tiers lies at 0.25 with a factor of 0 and at 0.0625 with a factor of 1.
    // The last stays at 1 either way.
    float const even = ShareOf(static_cast<int>(index) + 1, static_cast<int>(tiers.size()));
    return Lerp(even, even * even, tierSpacingFactor);
}

float TieredSlider::SliderValue() const { return progressSlider->Value(); }
void TieredSlider::UpdateSliderValue() { progressSlider->SetValue(GetSliderValueForProgress(progress)); }
void TieredSlider::SetInteractable(bool on) { progressSlider->SetInteractable(on); }

void TieredSlider::ShowCount(int count) {
    if (progressText) progressText->SetText(TextFormatter::Cash(count));
}
