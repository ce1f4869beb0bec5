/*
 * Puts sprites on images and works out the rectangles and borders for drawing them.
 * GetDrawingDimensions and CalculateSpriteRect both rely on Fitted: the first shrinks the
 * element's rectangle to the sprite's shape, the second cuts the sprite to the shape of a given
 * rectangle. GetAdjustedBorders fits borders to a rectangle that the caller passes.
 */
#include "core/scene/ImageElementExtensions.h"

#include "engine/graphics/Texture.h"

namespace {

// The largest rectangle of that shape inside another, held at the pivot.
Rect Fitted(Rect rect, Vector2 shape, Vector2 pivot) {
    // A shape without area has no ratio and could lead to a division by zero, so the whole
    // rectangle is kept.
    if (shape.x <= 0 || shape.y <= 0) return rect;
    // Compares the two ratios by cross-multiplying. A 100 by 100 rectangle and a 2 by 1 shape give
    // 100 < 200, so the width stays, the height becomes 50, and a pivot of 0.5 adds 25 to y.
    if (rect.width * shape.y < rect.height * shape.x) {
        float const height = rect.width * shape.y / shape.x;
        return {rect.x, rect.y + (rect.height - height) * pivot.y, rect.width, height};
    }
    float const width = rect.height * shape.x / shape.y;
    return {rect.x + (rect.width - width) * pivot.x, rect.y, width, rect.height};
}

// Scales two opposite borders with the element, then shrinks both by one factor if together they
// exceed the new size. Borders of 10 and 30 on an element that goes from 20 to 10 become 5 and 15,
// then 2.5 and 7.5.
void Adjust(float& low, float& high, float elementSize, float adjustedSize) {
    if (elementSize != 0) {
        low *= adjustedSize / elementSize;
        high *= adjustedSize / elementSize;
    }
    float const both = low + high;
    if (both == 0 || adjustedSize >= both) return;
    low *= adjustedSize / both;
    high *= adjustedSize / both;
}
}

void ImageElementExtensions::SetSpriteHideIfNull(Image& image, std::shared_ptr<Sprite const> sprite) {
    // Noted before the move, which leaves `sprite` null.
    bool const shown = sprite != nullptr;
    image.SetSprite(std::move(sprite));
    image.Owner().SetActive(shown);
}

void ImageElementExtensions::SetSpriteHideIfNull(std::vector<Ref<Image>> const& images,
                                                 std::shared_ptr<Sprite const> const& sprite) {
    for (auto const& image : images) SetSpriteHideIfNull(*image, sprite);
}

void ImageElementExtensions::SetPositionedSprite(Image& image, PositionedSprite const& positioned) {
    image.SetSprite(positioned.sprite);
    image.Transform().SetSizeDelta(positioned.sizeDelta);
    image.Transform().SetAnchoredPosition(positioned.anchoredPosition);
}

void ImageElementExtensions::SetWithProperties(Image& image, ImageProperties const& properties) {
    image.SetSprite(properties.Sprite);
    image.SetMaterial(properties.Material);
}

Rect ImageElementExtensions::GetAspectAdjustedPixelRect(Image const& image) {
    return GetDrawingDimensions(image, image.PreservesAspect());
}

Rect ImageElementExtensions::GetDrawingDimensions(Image const& image, bool shouldPreserveAspect) {
    RectTransform const& place = image.Transform();
    Sprite const* const sprite = image.ShownSprite();
    if (!shouldPreserveAspect || !sprite) return place.Rectangle();
    return Fitted(place.Rectangle(), sprite->size, place.Pivot());
}

Rect ImageElementExtensions::CalculateSpriteRect(Image const& image, Rect const& pixelRect, Sprite const* sprite,
                                                 bool cropSprite) {
    if (!sprite) sprite = image.OwnSprite().get();
    if (!sprite || !sprite->texture) return {};
    Rect const whole = sprite->ElementUv();
    if (!cropSprite) return whole;

    // Counted in pixels, since a texture needn't be square.
    Vector2 const texture(static_cast<float>(sprite->texture->Width()), static_cast<float>(sprite->texture->Height()));
    Rect const pixels{whole.x * texture.x, whole.y * texture.y, whole.width * texture.x, whole.height * texture.y};
    // A sprite that fills a 200 by 100 texture, cut for a square, keeps 100 by 100 pixels from x =
    // 50, which is returned as x 0.25 and width 0.5.
    Rect const cut = Fitted(pixels, pixelRect.Size(), {0.5f, 0.5f});
    return {cut.x / texture.x, cut.y / texture.y, cut.width / texture.x, cut.height / texture.y};
}

Edges ImageElementExtensions::GetAdjustedBorders(Image const& image, Edges border, Rect const& adjustedRect) {
    Vector2 const size = image.Transform().Size();
    Adjust(border.left, border.right, size.x, adjustedRect.width);
    Adjust(border.bottom, border.top, size.y, adjustedRect.height);
    return border;
}
