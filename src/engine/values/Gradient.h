// How a colour changes on its way from 0 to 1. Colours and transparency have keys of their own, sorted by time; between
// two keys they blend, and before the first and after the last one they stay.
#pragma once
#include <vector>

#include "engine/values/Color.h"

struct Gradient {
    struct ColorKey {
        float time = 0;
        Color color; // its alpha doesn't count
        bool operator==(ColorKey const&) const = default;
    };
    struct AlphaKey {
        float time = 0;
        float alpha = 1;
        bool operator==(AlphaKey const&) const = default;
    };

    std::vector<ColorKey> colors;
    std::vector<AlphaKey> alphas;

    bool operator==(Gradient const&) const = default;
    // White and opaque without keys.
    Color At(float time) const;
};
