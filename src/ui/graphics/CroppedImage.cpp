/*
 * Cuts the largest window with the rectangle's proportions out of a source sprite and shows it as
 * the image's own sprite. Every setter here and every change of the rectangle ends in Crop, which
 * works the window out afresh from the source, so crops never add up.
 */
#include "ui/graphics/CroppedImage.h"

#include "engine/assets/Registered.h"
#include "engine/graphics/ImageFields.h"

template <> struct Describe<CroppedImage> {
    using Base = Image;
    static constexpr std::string_view name = "CroppedImage";
    static constexpr FieldList fields{Member<&CroppedImage::source, Optional>, Member<&CroppedImage::anchor>,
                                      Member<&CroppedImage::offset>};
};
template struct Registered<CroppedImage>;

void CroppedImage::SetSourceSprite(std::shared_ptr<Sprite const> to) {
    source = std::move(to);
    Crop();
}

void CroppedImage::SetAnchor(Vector2 to) {
    anchor = to;
    Crop();
}

void CroppedImage::SetOffset(Vector2 to) {
    offset = to;
    Crop();
}

void CroppedImage::OnRectangleChanged() {
    Image::OnRectangleChanged();
    Crop();
}

void CroppedImage::Crop() {
    if (!source) return SetSprite(nullptr);
    Rect const place = Transform().Rectangle(), whole = source->pixels;
    // Either one empty would lead to a division by zero below; the sprite shown before stays until
    // there is a size.
    if (place.Empty() || whole.Empty()) return;

    float const shape = place.width / place.height;
    Rect window = whole;
    // The picture is too tall, so its full width is kept. A 200 by 400 source in a 100 by 50 place
    // has shape 2: the window is 200 by 100, spare is 300, and anchor 0.5 puts it 150 up.
    if (whole.width / whole.height < shape) {
        window.height = whole.width / shape;
        float const spare = std::max(whole.height - window.height, 0.f);
        window.y += std::clamp(anchor.y * spare + offset.y * whole.width, 0.f, spare);
    } else {
        window.width = whole.height * shape;
        float const spare = std::max(whole.width - window.width, 0.f);
        window.x += std::clamp(anchor.x * spare + offset.x * whole.height, 0.f, spare);
    }
    auto const& shown = OwnSprite();
    // Cuts a new sprite only if the texture or the window differs.
    if (!shown || shown->texture != source->texture || shown->pixels != window)
        SetSprite(Sprite::Cut(source->texture, window, source->name));
}
