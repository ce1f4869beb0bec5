// Colours and gradients made paler, darker, or laid over each other.
#pragma once
#include "engine/values/Gradient.h"

namespace ColorExtensions {

// How bright red, green and blue look.
inline constexpr float RED_GREY_SCALE_WEIGHT = 0.299f;
inline constexpr float GREEN_GREY_SCALE_WEIGHT = 0.587f;
inline constexpr float BLUE_GREY_SCALE_WEIGHT = 0.114f;
inline constexpr float DEFAULT_DARK_SCALE = 0.6f;

// Toward a grey of the same brightness.
Color Desaturated(Color const& colour, float percent = 1);
Color DarkOut(Color const& colour, float scaleFactor = DEFAULT_DARK_SCALE);
// One colour laid over another. Clear over clear stays clear.
Color PreAlphaBlend(Color const& color, Color const& destColor);
// "#RRGGBBAA"
inline std::string ToHex(Color const& colour) { return "#" + colour.Hex(); }
inline Color SetAlpha(Color const& color, float newAlpha) { return color.WithAlpha(newAlpha); }
}

namespace GradientExtensions {

void Desaturate(Gradient& gradient, float percent = 1);
// Something between two gradients. It takes the keys of the one with more alpha keys, which needs as many of them as
// colour keys.
void Lerp(Gradient& gradient, Gradient const& start, Gradient const& end, float val);
}
