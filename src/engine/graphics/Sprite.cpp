/*
 * Makes sprites from textures and answers which part of the texture, from 0 to 1, belongs to each
 * of their zones. The three Uv methods differ in what they ask Inside to take off: nothing, the
 * overhang, or overhang and border together.
 */
#include "engine/graphics/Sprite.h"

#include "engine/graphics/Texture.h"

// What is left of the picture when so many canvas units are taken from its edges.
static Rect Inside(Sprite const& sprite, Edges const& off) {
    if (!sprite.texture) return {};
    Edges const& over = sprite.overhang;
    Vector2 const whole{sprite.size.x + over.left + over.right, sprite.size.y + over.bottom + over.top};
    // Texture pixels to one canvas unit, overhang included: 240 pixels for an element 100 wide
    // with 10 of overhang on either side give 2. A picture without extent gets 0, which avoids a
    // division by zero and takes nothing off.
    Vector2 const perUnit{whole.x > 0 ? sprite.pixels.width / whole.x : 0,
                          whole.y > 0 ? sprite.pixels.height / whole.y : 0};
    Vector2 const texture{static_cast<float>(sprite.texture->Width()), static_cast<float>(sprite.texture->Height())};
    return {(sprite.pixels.x + off.left * perUnit.x) / texture.x,
            (sprite.pixels.y + off.bottom * perUnit.y) / texture.y,
            (sprite.pixels.width - (off.left + off.right) * perUnit.x) / texture.x,
            (sprite.pixels.height - (off.bottom + off.top) * perUnit.y) / texture.y};
}

Rect Sprite::OuterUv() const { return Inside(*this, {}); }
Rect Sprite::ElementUv() const { return Inside(*this, overhang); }
Rect Sprite::InnerUv() const {
    return Inside(*this, {overhang.left + border.left, overhang.bottom + border.bottom, overhang.right + border.right,
                          overhang.top + border.top});
}

std::shared_ptr<Sprite const> Sprite::Cut(std::shared_ptr<Texture const> texture, Rect const& pixels,
                                          std::string name) {
    auto sprite = std::make_shared<Sprite>();
    sprite->name = std::move(name);
    sprite->texture = std::move(texture);
    sprite->size = pixels.Size();
    sprite->pixels = pixels;
    return sprite;
}

std::shared_ptr<Sprite const> Sprite::Whole(std::shared_ptr<Texture const> texture, std::string name) {
    if (!texture) return nullptr;
    // Measured first, because the next line moves the pointer away.
    Rect const all{0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
    return Cut(std::move(texture), all, std::move(name));
}
