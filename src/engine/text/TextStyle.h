// How a kind of text looks: its font, size and finish, by the name that templates use. All styles stand in one file,
// assets/tables/textstyles.xml, so that a heading looks like a heading on every screen.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/values/Color.h"
#include "engine/values/Geometry.h"

struct TextStyle {
    std::string name;
    std::string font = "Open Sans ExtraBold";
    float size = 24;
    Color color;
    float lineSpacing = 1;   // times the font's own line height
    float letterSpacing = 0; // canvas units between letters
    float outline = 0;       // canvas units around the letters
    Color outlineColor{0, 0, 0, 1};
    Vector2 shadow; // how far the shadow lies from the letters, in canvas units; nothing is no shadow
    Color shadowColor{0, 0, 0, 0.2f};

    bool operator==(TextStyle const&) const = default;
};

namespace TextStyles {
// An unknown name is reported once and looks like "body".
TextStyle const& Get(std::string_view name);
bool Exists(std::string_view name);
std::vector<TextStyle> const& All();
}
