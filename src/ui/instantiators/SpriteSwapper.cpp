/*
 * Hands a sprite to the image through a helper that hides it for null. The image must be set,
 * since it is dereferenced here.
 */
#include "ui/instantiators/SpriteSwapper.h"

#include "core/scene/ImageElementExtensions.h"
#include "engine/assets/Registered.h"

template <> struct Describe<SpriteSwapper> {
    static constexpr std::string_view name = "SpriteSwapper";
    static constexpr FieldList fields{Member<&SpriteSwapper::image>};
};
template struct Registered<SpriteSwapper>;

void SpriteSwapper::SetSprite(std::shared_ptr<Sprite const> sprite) {
    ImageExtensions::SetSpriteHideIfNull(*image, std::move(sprite));
}
