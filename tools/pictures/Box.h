// The rounded boxes that nearly everything on screen is made of: buttons, panels, cards, badges, bars.
// A box is described as a style sheet would (fill, lit upper edge, dark lip, soft shadows) and becomes SVG.
#pragma once
#include "Palette.h"

struct Shadow {
    float Down = 0;
    float Blur = 0;
    Color Tint;
};

struct Look {
    struct Stop {
        float At = 0;
        Color Tint;
    };
    std::vector<Stop> Fill;
    float Angle = 180; // the way the fill runs: 180 is down, 90 to the right
    bool Radial = false;
    std::optional<Shadow> Light; // falls on the inner upper edge; a dark one makes the box look sunken
    std::optional<Shadow> Lip;   // the thickness one sees below
    std::vector<Shadow> Shadows; // the first one is nearest
    std::optional<Shadow> Edge;  // a frame inside the box; Down is its width
};

// A shade is written "DOWN COLOUR" or "DOWN BLUR COLOUR".
std::optional<Shadow> ReadShade(Row& row, char const* field, Palette const& palette);

// The look that the row describes; what it leaves out comes from `base`.
Look ReadLook(Row& row, Palette const& palette, Look base);

// The same box held down by a finger.
Look Pressed(Look look);

struct Padding {
    float Left = 0, Bottom = 0, Right = 0, Top = 0;
};

// How far shadows reach beyond what casts them, in whole units.
Padding Reach(std::vector<Shadow> const& shadows);

struct Box {
    float Width = 0, Height = 0;
    std::array<float, 4> Radii{}; // top left, top right, bottom right, bottom left
    float Sunk = 0;               // how far it stands below its place
    Look Dress;

    Padding Reach() const;
    std::string Svg(Padding const& padding) const;
};
