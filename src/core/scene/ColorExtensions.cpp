/*
 * Computes colours channel by channel and carries this over to gradients key by key. The colour
 * functions return new values, while the gradient functions overwrite the gradient they are given.
 */
#include "core/scene/ColorExtensions.h"

#include "core/Failures.h"

Color ColorExtensions::Desaturated(Color const& colour, float percent) {
    // The weights add up to 1, so a grey keeps its level. Pure red has level 0.299, and with
    // `percent` 0.5 it becomes about (0.65, 0.15, 0.15).
    float const level =
        RED_GREY_SCALE_WEIGHT * colour.r + GREEN_GREY_SCALE_WEIGHT * colour.g + BLUE_GREY_SCALE_WEIGHT * colour.b;
    Color const grey{level, level, level, colour.a};
    return percent >= 1 ? grey : Lerp(colour, grey, std::max(percent, 0.0f));
}

Color ColorExtensions::DarkOut(Color const& colour, float scaleFactor) {
    return {colour.r * scaleFactor, colour.g * scaleFactor, colour.b * scaleFactor, colour.a};
}

Color ColorExtensions::PreAlphaBlend(Color const& color, Color const& destColor) {
    float const both = color.a * destColor.a;
    float const alpha = color.a + destColor.a - both;
    if (alpha == 0) return {0, 0, 0, 0};
    // Each colour counts by its alpha, the one behind only as far as the front lets it through.
    // White over black, both at alpha 0.5, gives alpha 0.75 and a level of 0.5 / 0.75, about 0.67.
    auto const blend = [&](float source, float behind) {
        return (source * color.a + behind * destColor.a - behind * both) / alpha;
    };
    return {blend(color.r, destColor.r), blend(color.g, destColor.g), blend(color.b, destColor.b), alpha};
}

void GradientExtensions::Desaturate(Gradient& gradient, float percent) {
    for (auto& key : gradient.colors) key.color = ColorExtensions::Desaturated(key.color, percent);
}

void GradientExtensions::Lerp(Gradient& gradient, Gradient const& start, Gradient const& end, float val) {
    if (val <= 0 || val >= 1) {
        gradient = val <= 0 ? start : end;
        return;
    }
    // Works on a copy, so `gradient` may be the same object as `start` or `end`, and stays as it
    // was when the check below throws.
    Gradient mixed = start.alphas.size() > end.alphas.size() ? start : end;
    if (mixed.alphas.size() < mixed.colors.size())
        throw OutOfRange("A gradient can only be blended when it has an alpha key for each colour key.");
    for (std::size_t i = 0; i < mixed.colors.size(); ++i) {
        auto& [time, color] = mixed.colors[i];
        color = ::Lerp(start.At(time), end.At(time), val);
        mixed.alphas[i].alpha = color.a;
    }
    gradient = std::move(mixed);
}
