// A picture whose colour multiplies it, brightens it, or fills its silhouette; and a group that recolours all such
// pictures below it at once.
#pragma once
#include "ui/graphics/ImageExtender.h"

#include <optional>

struct ColorFX {
    enum class BlendMode { Multiply, Screen, Silhouette };

    BlendMode colorBlendMode = BlendMode::Multiply;
    bool enableInterpolationFromWhite = false;
    float interpolationFromWhite = 0; // 0 is white, 1 the full tint
    bool enableInterpolationFromBlack = false;
    float interpolationFromBlack = 0; // 0 is black, 1 leaves it

    bool operator==(ColorFX const&) const = default;
};

class ColorFXImage : public ImageExtender, public ColorFX {
public:
    ColorFXImage();

    void SetEffect(ColorFX const& to);
    Color GetInterpolatedTintColor(Color const& tint) const;

private:
    void ModifyVertex(Vertex& vertex) const override;
};

class ColorFXImageGroup : public Component, public ColorFX {
public:
    Color GroupColor() const { return color; }
    void SetColor(Color const& to);
    void SetColorBlendMode(BlendMode to);
    void SetInterpolationFromWhite(bool on, float interpolation);
    void SetInterpolationFromBlack(bool on, float interpolation);
    // Pictures that came, or became active, since the group first looked follow it only after this.
    void ForceReInitialize();

    // Keyframes may have changed the settings.
    void LateUpdate() override;

private:
    friend struct Describe<ColorFXImageGroup>;
    void UpdateGroup();

    Color color;
    std::optional<std::pair<Color, ColorFX>> lastRecordedProperties;
    std::optional<std::vector<Ref<ColorFXImage>>> colorFXComponents;
};
