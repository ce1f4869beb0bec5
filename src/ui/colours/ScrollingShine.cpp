/*
 * Copies the shine's settings into a "ScrollingShine" material once, when the component starts,
 * and gives that material to the Image on the same object. Without an Image it does nothing.
 * Nothing here writes to the material afterwards.
 */
#include "ui/colours/ScrollingShine.h"

#include "core/chance/Random.h"
#include "engine/assets/Registered.h"
#include "engine/graphics/Material.h"

template <> struct Describe<ScrollingShine> {
    static constexpr std::string_view name = "ScrollingShine";
    static constexpr FieldList fields{
        Member<&ScrollingShine::phaseInSeconds>,     Member<&ScrollingShine::randomTimeOffset>,
        Member<&ScrollingShine::timeOffset>,         Member<&ScrollingShine::speedInPixelsPerSec>,
        Member<&ScrollingShine::shineWidthInPixels>, Member<&ScrollingShine::xSkewPerY>,
        Member<&ScrollingShine::intensity>,
    };
};
template struct Registered<ScrollingShine>;

void ScrollingShine::Start() {
    Image* const image = Owner().Get<Image>();
    if (!image) return;
    auto material = Material::Of("ScrollingShine");
    material->Set("_Phase", phaseInSeconds);
    // With randomTimeOffset the offset is a fraction of one phase, so a draw of 0.25 and a phase
    // of 4 give 1. The fixed timeOffset is then ignored.
    material->Set("_TimeOffset", randomTimeOffset ? float(EffectRand().NextDouble()) * phaseInSeconds : timeOffset);
    material->Set("_Speed", speedInPixelsPerSec);
    material->Set("_Width", shineWidthInPixels);
    material->Set("_Skew", xSkewPerY);
    material->Set("_Intensity", intensity);
    image->SetMaterial(std::move(material));
}
