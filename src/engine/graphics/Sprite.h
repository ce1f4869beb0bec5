// A picture cut from a texture: its size in canvas units, the nine-slice borders that keep their size when it is
// stretched, and what it draws beyond its edge (shadows and glows).
#pragma once
#include <memory>
#include <string>

#include "engine/values/Geometry.h"

class Texture;

struct Sprite {
    std::string name;
    std::shared_ptr<Texture const> texture;
    Vector2 size;   // of the element it dresses, in canvas units
    Rect pixels;    // its place in the texture with its overhang, lower left corner first, the texture's top row on top
    Edges border;   // in canvas units
    Edges overhang; // how far it is drawn beyond the element, in canvas units
    Vector2 pivot{0.5f, 0.5f};
    float pixelsPerUnit = 100;

    // The place in the texture from 0 to 1, with the overhang and without it.
    Rect OuterUv() const;
    Rect InnerUv() const;

    // A whole texture as one picture, at one canvas unit a pixel.
    static std::shared_ptr<Sprite const> Whole(std::shared_ptr<Texture const> texture, std::string name = {});
};
