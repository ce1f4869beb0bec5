/*
 * Tints images with a blend mode through the "ColorFX" material and lets a group drive many of
 * them. An image carries its effect in its vertices: the interpolated tint becomes the vertex
 * colour and the blend mode goes into uv[1]. The group looks up the images below it once, then
 * hands them its colour and settings whenever a setter runs or LateUpdate finds a difference from
 * what was last handed out.
 */
#include "ui/colours/ColorFXImage.h"

#include "engine/assets/Registered.h"
#include "engine/graphics/ImageFields.h"

template <> struct Names<ColorFX::BlendMode> {
    using enum ColorFX::BlendMode;
    static constexpr std::pair<ColorFX::BlendMode, std::string_view> entries[]{
        {Multiply, "Multiply"}, {Screen, "Screen"}, {Silhouette, "Silhouette"}};
};

// The settings of the effect as fields of a component that has them.
template <class Owner, class... First> constexpr auto ColorFXFields(First... first) {
    // The fields passed as `first` come before the shared ones, which is how the group adds its
    // colour.
    return FieldList{
        first...,
        Field<Owner, ColorFX::BlendMode>{"colorBlendMode", &ColorFX::colorBlendMode},
        Field<Owner, bool>{"enableInterpolationFromWhite", &ColorFX::enableInterpolationFromWhite},
        Field<Owner, float>{"interpolationFromWhite", &ColorFX::interpolationFromWhite},
        Field<Owner, bool>{"enableInterpolationFromBlack", &ColorFX::enableInterpolationFromBlack},
        Field<Owner, float>{"interpolationFromBlack", &ColorFX::interpolationFromBlack},
    };
}

template <> struct Describe<ColorFXImage> {
    using Base = Image;
    static constexpr std::string_view name = "ColorFXImage";
    static constexpr auto fields = ColorFXFields<ColorFXImage>();
};
template struct Registered<ColorFXImage>;

template <> struct Describe<ColorFXImageGroup> {
    static constexpr std::string_view name = "ColorFXImageGroup";
    static constexpr auto fields = ColorFXFields<ColorFXImageGroup>(Member<&ColorFXImageGroup::color>);
};
template struct Registered<ColorFXImageGroup>;

ColorFXImage::ColorFXImage() { material = Material::Of("ColorFX"); }

void ColorFXImage::SetEffect(ColorFX const& to) {
    // Only the ColorFX part of the image is assigned; its tint is left alone.
    static_cast<ColorFX&>(*this) = to;
    // The settings take effect through ModifyVertex, so the vertices have to be made again after a
    // change.
    MarkDirty();
}

Color ColorFXImage::GetInterpolatedTintColor(Color const& tint) const {
    // An interpolation that is off counts as 1, the end that leaves the colour as it is.
    float const fromWhite = enableInterpolationFromWhite ? std::clamp(interpolationFromWhite, 0.f, 1.f) : 1;
    float const fromBlack = enableInterpolationFromBlack ? std::clamp(interpolationFromBlack, 0.f, 1.f) : 1;
    // White is mixed in first, then black, and alpha stays that of the tint. With both at 0.5, a
    // channel of 0.4 becomes 0.7 on the way from white and then 0.35 on the way from black.
    return Lerp(Color{0, 0, 0, tint.a}, Lerp(Color{1, 1, 1, tint.a}, tint, fromWhite), fromBlack);
}

void ColorFXImage::ModifyVertex(Vertex& vertex) const {
    vertex.color = GetInterpolatedTintColor(color).ToBytes();
    // The mode is told by two numbers: Multiply is (0, 0), Screen (1, 0) and Silhouette (1, 1).
    vertex.uv[1] = {colorBlendMode == BlendMode::Multiply ? 0.f : 1.f,
                    colorBlendMode == BlendMode::Silhouette ? 1.f : 0.f, 0, 0};
}

void ColorFXImageGroup::SetColor(Color const& to) {
    color = to;
    UpdateGroup();
}

void ColorFXImageGroup::SetColorBlendMode(BlendMode to) {
    colorBlendMode = to;
    UpdateGroup();
}

void ColorFXImageGroup::SetInterpolationFromWhite(bool on, float interpolation) {
    enableInterpolationFromWhite = on;
    // Keyframes write the field without this clamp, so GetInterpolatedTintColor clamps again.
    interpolationFromWhite = std::clamp(interpolation, 0.f, 1.f);
    UpdateGroup();
}

void ColorFXImageGroup::SetInterpolationFromBlack(bool on, float interpolation) {
    enableInterpolationFromBlack = on;
    interpolationFromBlack = std::clamp(interpolation, 0.f, 1.f);
    UpdateGroup();
}

void ColorFXImageGroup::ForceReInitialize() {
    // An empty list makes UpdateGroup search the objects below once more.
    colorFXComponents.reset();
    UpdateGroup();
}

void ColorFXImageGroup::LateUpdate() {
    // Before the first update nothing is recorded, and an empty optional differs from every value,
    // so the group is applied at least once.
    if (lastRecordedProperties != std::pair<Color, ColorFX>(color, *this)) UpdateGroup();
}

void ColorFXImageGroup::UpdateGroup() {
    if (!colorFXComponents) {
        auto const found = Owner().GetAllBelow<ColorFXImage>();
        colorFXComponents.emplace(found.begin(), found.end());
    }
    for (auto const& image : *colorFXComponents) {
        // The list is not renewed by itself, so a reference in it may have become empty.
        if (!image) continue;
        image->SetTint(color);
        image->SetEffect(*this);
    }
    // Recorded after setter calls too, so that LateUpdate does not hand out the same values again.
    lastRecordedProperties.emplace(color, *this);
}
