// A colour in four floats from 0 to 1, as components hold it, and in four bytes, as meshes carry it.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

struct Color32 {
    std::uint8_t r = 255;
    std::uint8_t g = 255;
    std::uint8_t b = 255;
    std::uint8_t a = 255;

    constexpr bool operator==(Color32 const&) const = default;
};

struct Color {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    constexpr bool operator==(Color const&) const = default;
    constexpr Color operator*(Color const& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    // "#RGB", "#RRGGBB" or "#RRGGBBAA"; none for anything else.
    static std::optional<Color> Parse(std::string_view text);
    // "RRGGBBAA".
    std::string Hex() const;
    Color32 ToBytes() const;
};

constexpr Color Lerp(Color const& from, Color const& to, float t) {
    return {from.r + (to.r - from.r) * t, from.g + (to.g - from.g) * t, from.b + (to.b - from.b) * t,
            from.a + (to.a - from.a) * t};
}
