// Words as rows of placed letters. What was shaped lately is remembered, so that a clock or a counter costs little.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

class Font;

// One drawn letter. All measures are parts of the font size.
struct Glyph {
    Font const* font;
    std::uint32_t id;
    std::uint32_t cluster; // the byte of the word where the visible character begins that this is part of
    float advance;
    float x; // from the pen
    float y;
    bool joins; // hangs on one line with its neighbours, as in Hindi, so no space may come between them
};

struct ShapedWord {
    std::vector<Glyph> glyphs;
    float width = 0;
};

namespace Shaping {
// The reference holds until the next call.
ShapedWord const& Shape(Font const& font, std::string_view word);

// Where the visible characters of a text begin, in bytes: a Hindi syllable is one, a blank too.
std::vector<std::uint32_t> Characters(std::string_view text);

// The code point at a byte of UTF-8 text, moving on behind it; U+FFFD for bytes that are none.
char32_t Next(std::string_view text, std::size_t& at);
}
