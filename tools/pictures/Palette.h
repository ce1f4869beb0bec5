// The game's colours by name, so that pictures and screens take them from the same file.
#pragma once
#include "Row.h"
#include <map>

struct Color {
    std::string Hex; // #rrggbb
    float Alpha = 1;
};

class Palette {
public:
    explicit Palette(XmlFile const& file);

    // A key of the palette, or #rgb, #rgba, #rrggbb, #rrggbbaa.
    Color Find(std::string const& text) const;

private:
    std::map<std::string, std::string> values;
};
