// Draws sprites with rsvg-convert, as many at a time as there are processors.
#pragma once
#include "IconSets.h"
#include "Sprite.h"
#include "craft/Cache.h"

class Painter {
public:
    Painter(Cache const& cache, IconSets& icons)
        : cache(cache)
        , icons(icons) {}

    // Where the picture of each sprite is, at two pixels a unit, in the order given.
    std::vector<std::filesystem::path> Paint(std::vector<Sprite const*> const& sprites);

private:
    struct Task {
        Sprite const* What;
        std::string Ingredients;
        std::string Svg;
    };
    Task Prepare(Sprite const& sprite);
    void Draw(Task const& task, std::filesystem::path const& png) const;

    Cache const& cache;
    IconSets& icons;
};
