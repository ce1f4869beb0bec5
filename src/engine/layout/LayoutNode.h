// What layout remembers of an object between two rounds.
#pragma once
#include <array>

#include "engine/layout/ILayoutElement.h"

struct LayoutNode {
    std::array<LayoutSizes, 2> sizes;
    std::array<bool, 2> known{};
    float widthAsked = -1; // the width that the sizes for height was made at
    Vector2 size{-1, -1};  // that the layout knows of
    Vector2 own{-1, -1};   // that the template or the game has given it
    bool waiting = false;  // for the next round
    bool queued = false;   // in the round under way
};
