// The ways in which a sprite covers a rectangle.
#pragma once
#include "engine/graphics/Image.h"

namespace SpriteMesh {
// The largest rectangle of that shape inside another one, placed by the pivot.
Rect Fit(Rect const& around, Vector2 size, Vector2 pivot);

// Larger units make borders and tiles smaller; borders that don't fit shrink together.
void AddSimple(Mesh& mesh, Sprite const& sprite, Rect const& place, Color32 color);
void AddSliced(Mesh& mesh, Sprite const& sprite, Rect const& place, float unit, bool center, Color32 color);
void AddTiled(Mesh& mesh, Sprite const& sprite, Rect const& place, float unit, bool center, Color32 color);

// Cuts the simple picture off behind a straight line, or opens it like a fan around its middle, an edge or a corner.
struct Fill {
    FillMethod method;
    FillOrigin origin;
    bool clockwise;
    float amount;
};
void AddFilled(Mesh& mesh, Sprite const& sprite, Rect const& place, Fill const& fill, Color32 color);
}
