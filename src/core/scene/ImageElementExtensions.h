// For pictures that build their own mesh: where a sprite lies in the element and in its texture. Texture places go from
// 0 to 1.
#pragma once
#include "engine/graphics/Image.h"

struct PositionedSprite {
    Vector2 sizeDelta;
    Vector2 anchoredPosition;
    std::shared_ptr<Sprite const> sprite;
};

struct ImageProperties {
    std::shared_ptr<::Sprite const> Sprite;
    std::shared_ptr<::Material> Material;
};

namespace ImageElementExtensions {

inline void SetAlpha(Image& image, float alpha) { image.SetAlpha(alpha); }
// Without a sprite the whole object is hidden.
void SetSpriteHideIfNull(Image& image, std::shared_ptr<Sprite const> sprite);
void SetSpriteHideIfNull(std::vector<Ref<Image>> const& images, std::shared_ptr<Sprite const> const& sprite);
void SetPositionedSprite(Image& image, PositionedSprite const& positioned);
void SetWithProperties(Image& image, ImageProperties const& properties);

// The element's rectangle, shrunk to the shape of the sprite when the element preserves it.
Rect GetAspectAdjustedPixelRect(Image const& image);
Rect GetDrawingDimensions(Image const& image, bool shouldPreserveAspect);
// Cropped, the middle of the sprite fills `pixelRect` without distortion. The element's own sprite unless another is
// given; an empty place when there is none.
Rect CalculateSpriteRect(Image const& image, Rect const& pixelRect, Sprite const* sprite = nullptr,
                         bool cropSprite = false);
// Borders grow and shrink with the element, and never overlap.
Edges GetAdjustedBorders(Image const& image, Edges border, Rect const& adjustedRect);
}
namespace ImageExtensions = ImageElementExtensions;
