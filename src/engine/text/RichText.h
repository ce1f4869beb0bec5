// Texts with tags: <color=#RRGGBBAA>, <size=n>, <b>, <i>, <s> and <sprite=name>. All but the sprite are closed again;
// a tag that is unknown, malformed or never closed is shown as the plain text it is.
//
// Visible characters are what a reader would call letters: a Hindi syllable counts once, however many code points it
// has.
#pragma once
#include <string>
#include <string_view>

namespace RichText {
int VisibleLength(std::string_view text);
// The first visible characters, with the tags that are open there closed again.
std::string Prefix(std::string_view text, int visibleCharacters);
// Without tags; a sprite leaves nothing.
std::string Plain(std::string_view text);
}
