// One picture as the table describes it. Lengths are canvas units.
#pragma once
#include "Box.h"

struct Sprite {
    std::string Name;
    Place Origin;
    float Width = 0, Height = 0;
    std::array<float, 4> Border{}; // left, bottom, right, top
    std::array<float, 2> Pivot{0.5f, 0.5f};
    Padding Overhang;

    std::string Icon;     // SET:ICON, or empty
    std::string Filter;   // SVG filter steps that recolour it
    std::string Svg;      // the document, where it is no icon
    std::string Language; // of the words in it, if it has any

    int PixelWidth() const { return static_cast<int>(2 * (Width + Overhang.Left + Overhang.Right)); }
    int PixelHeight() const { return static_cast<int>(2 * (Height + Overhang.Top + Overhang.Bottom)); }
};

struct Atlas {
    std::string Name;
    bool Single = false; // one big picture in a file of its own
    std::vector<Sprite> Sprites;
};

std::vector<Atlas> ReadTable(std::string const& path, Palette const& palette);
