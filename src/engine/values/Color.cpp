/*
 * Turns hexadecimal text into a colour of floats and back, by way of bytes. Hex leaves out the '#'
 * that Parse demands, so its result needs one in front to be read again.
 */
#include "engine/values/Color.h"

// Clamping comes first so that the rounded number fits a byte; 0.5 gives 127.5 and becomes 128.
static std::uint8_t ToByte(float channel) {
    return static_cast<std::uint8_t>(std::lround(std::clamp(channel, 0.f, 1.f) * 255.f));
}

std::optional<Color> Color::Parse(std::string_view text) {
    if (!text.starts_with('#')) return std::nullopt;
    text.remove_prefix(1);
    // Has to outlive the block below, because text then views it: "F80" becomes "FF8800".
    std::string doubled;
    if (text.size() == 3) {
        for (char c : text) doubled.append(2, c);
        text = doubled;
    }
    if (text.size() != 6 && text.size() != 8) return std::nullopt;
    float channels[4]{1, 1, 1, 1};
    for (std::size_t i = 0; i * 2 < text.size(); ++i) {
        unsigned value = 0;
        char const* const first = text.data() + i * 2;
        // Of "1G" only the 1 is read without an error, so the end is checked too.
        if (auto [end, error] = std::from_chars(first, first + 2, value, 16); error != std::errc{} || end != first + 2)
            return std::nullopt;
        channels[i] = static_cast<float>(value) / 255.f;
    }
    return Color{channels[0], channels[1], channels[2], channels[3]};
}

std::string Color::Hex() const {
    static constexpr char digits[] = "0123456789ABCDEF";
    Color32 const bytes = ToBytes();
    std::string text;
    for (std::uint8_t channel : {bytes.r, bytes.g, bytes.b, bytes.a}) {
        text += digits[channel >> 4];
        text += digits[channel & 15];
    }
    return text;
}

Color32 Color::ToBytes() const { return {ToByte(r), ToByte(g), ToByte(b), ToByte(a)}; }
