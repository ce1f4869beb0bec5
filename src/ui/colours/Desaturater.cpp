/*
 * Fades graphics of several kinds between their own colours and desaturated ones. SetStartColors
 * builds a fader for each graphic that holds its start colours, and UpdateColors runs them all
 * with the clamped lerp. Since the faders work from the start colours and not from the current
 * ones, repeated fades don't add up. Sprite images are also given a material that is set to the
 * same amount.
 */
#include "ui/colours/Desaturater.h"

#include "core/scene/ColorExtensions.h"
#include "engine/assets/Registered.h"
#include "engine/graphics/Material.h"
#include "engine/motion/Tween.h"

template <> struct Describe<Desaturater> {
    static constexpr std::string_view name = "Desaturater";
    static constexpr FieldList fields{
        Member<&Desaturater::singleColorGraphics>, Member<&Desaturater::spriteImages>,
        Member<&Desaturater::gradientImages>,      Member<&Desaturater::flexibleImages>,
        Member<&Desaturater::uiEffects>,           Member<&Desaturater::lerp>,
    };
};
template struct Registered<Desaturater>;

void Desaturater::Start() {
    // SetLerp may have recorded the colours before Start; recording them again here would take
    // faded colours for the graphics' own.
    if (!initialized) SetStartColors();
    if (lerp > 0) UpdateColors();
}

void Desaturater::SetLerp(float to) {
    if (std::exchange(lerp, to) != to) UpdateColors();
}

void Desaturater::TweenTo(float target, float duration, Callback onComplete) {
    // The tween runs on the owner and not on this component, so it holds a Ref and skips its
    // values once the component is gone.
    Tweens::Value(Owner(), lerp, target, duration, [self = Ref<Desaturater>(this)](float value) {
        if (self) self->SetLerp(value);
    })->SetOnComplete(std::move(onComplete));
}

void Desaturater::SetStartColors() {
    using ColorExtensions::Desaturated;
    initialized = true;
    // Faders from an earlier call hold older colours and would run alongside the new ones.
    faders.clear();
    auto const fadeTint = [&](Ref<Graphic> graphic) {
        faders.push_back([graphic, start = graphic->Tint()](float way) { graphic->SetTint(Desaturated(start, way)); });
    };
    for (auto const& graphic : singleColorGraphics) fadeTint(graphic);
    for (auto const& image : spriteImages) fadeTint(image.Get());
    for (auto const& effect : uiEffects)
        faders.push_back(
            [effect, start = effect->EffectColor()](float way) { effect->SetEffectColor(Desaturated(start, way)); });
    for (auto const& image : flexibleImages)
        faders.push_back([image, start = image->Colors()](float way) {
            // The start colours are copied on each run, as the next run needs them unchanged.
            auto colors = start;
            for (Color& color : colors) color = Desaturated(color, way);
            image->SetColors(colors);
        });
    for (auto const& image : gradientImages)
        faders.push_back([image, start = image->Gradient()](float way) {
            auto gradient = start;
            GradientExtensions::Desaturate(gradient, way);
            image->SetGradient(std::move(gradient));
        });
}

void Desaturater::UpdateColors() {
    // Lets SetLerp and TweenTo work before Start has run.
    if (!initialized) SetStartColors();
    // The field keeps the value it was given; only its use is limited, so 1.5 looks the same as 1.
    float const way = std::clamp(lerp, 0.f, 1.f);
    for (auto const& fade : faders) fade(way);

    if (spriteImages.empty()) return;
    // Fetched when first needed and then kept. The sprite images of this component share it, so
    // setting the amount once serves them all.
    if (!desaturatedMaterial) desaturatedMaterial = Material::Of("Desaturated");
    desaturatedMaterial->Set("_DesatAmount", way);
    // At 0 the material is taken off again, and with it the effect.
    for (auto const& image : spriteImages) image->SetMaterial(way > 0 ? desaturatedMaterial : nullptr);
}
