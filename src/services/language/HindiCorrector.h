// Puts Hindi texts into the order and the shapes in which a font without rules of its own draws them, letter by letter:
// clusters become single glyphs at private code points, and the vowel sign I moves before its consonant.
#pragma once
#include <string>
#include <string_view>

namespace HindiCorrector {

std::string Correct(std::string_view text);

// The text as players see it: corrected only when the font of the game's texts has the glyphs. Ours knows the rules of
// the script and shows the text as it is.
std::string ForDisplay(std::string const& text);

}
