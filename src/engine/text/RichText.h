// Texts with tags: <color=#RRGGBBAA>, <size=n>, <b>, <i>, <s> and <sprite=name>. All but the sprite are closed again;
// a tag that is unknown, malformed or never closed is shown as the plain text it is.
//
// Visible characters are what a reader would call letters: a Hindi syllable counts once, however many code points it
// has.
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace RichText {
int VisibleLength(std::string_view text);
// The first visible characters, with the tags that are open there closed again.
std::string Prefix(std::string_view text, int visibleCharacters);

enum class Tag { None, Color, Size, Bold, Italic, Strike, Sprite };
struct Piece {
    enum class Kind { Words, Open, Close, Sprite };

    Kind kind;
    std::string_view source; // as it stands in the text
    Tag tag = Tag::None;
    std::string_view value;
};
std::vector<Piece> Split(std::string_view text);
}
