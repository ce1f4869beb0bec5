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
    Rect pixels;    // its place in the texture with its overhang, counted from the texture's lower left corner
    Edges border;   // what a stretched picture keeps as it is, in canvas units
    Edges overhang; // how far it is drawn beyond the element, in canvas units
    Vector2 pivot{0.5f, 0.5f};
    float pixelsPerUnit = 100;

    bool HasBorder() const { return border != Edges{}; }
    // Places in the texture from 0 to 1, (0, 0) being its lower left corner: the whole picture with its overhang, the
    // part over the element, and the part inside the border.
    Rect OuterUv() const;
    Rect ElementUv() const;
    Rect InnerUv() const;

    // A whole texture as one picture, at one canvas unit a pixel.
    static std::shared_ptr<Sprite const> Whole(std::shared_ptr<Texture const> texture, std::string name = {});
    // A part of a texture, in its pixels.
    static std::shared_ptr<Sprite const> Cut(std::shared_ptr<Texture const> texture, Rect const& pixels,
                                             std::string name = {});
};
