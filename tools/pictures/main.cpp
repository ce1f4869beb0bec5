// Draws the game's pictures: reads a table and writes atlases and big single pictures for the game to load.
//
//   pictures TABLE PALETTE ICONS OUTPUT
//
// OUTPUT/atlases/NAME.json describes one atlas, NAME@1.png and NAME@2.png are its small and its large form with one and
// two pixels a canvas unit. OUTPUT/pictures/NAME.json does the same for a big picture with a file of its own.
//
//   {"pages": {"1": [512, 300], "2": [1024, 600]},      width and height of the two forms in pixels
//    "sprites": [{
//      "name": "buttons/sunny",
//      "size": [80, 88],                the element that the sprite dresses, in canvas units
//      "border": [39, 28, 39, 28],      nine-slice borders inside that size: left, bottom, right, top
//      "pivot": [0.5, 0.5],             from the lower left corner of the size
//      "padding": [31, 48, 31, 14],     how far the picture reaches beyond the size (lips and shadows): left, bottom,
//                                       right, top. Draw the quad that much larger; an outer slice is border + padding.
//      "rects": {"1": [x, y, w, h],     the picture with its padding, in pixels, origin at the top left of the page
//                "2": [x, y, w, h]}}]}
//
// Alpha is straight. Around each rect its outermost pixels are repeated (two in the small form, four in the large one).
// Sprites keep the order of the table.
#include "Painter.h"
#include "Picture.h"
#include <fstream>
#include <future>
#include <iostream>
#include <nlohmann/json.hpp>
#include <optional>
#include <set>
#define STB_RECT_PACK_IMPLEMENTATION
#include <stb/stb_rect_pack.h>

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

namespace {

constexpr int bleed = 4;
constexpr int largestPage = 4096;

struct Layout {
    int Width = 0, Height = 0;
    std::vector<stbrp_rect> Places;
};

// Packs into a page of the given width; all edges stay even, so that the small form is exactly half of the large one.
std::optional<Layout> Pack(std::vector<Sprite> const& sprites, int width) {
    Layout layout{width, 0, {}};
    for (auto& sprite : sprites)
        layout.Places.push_back({static_cast<int>(layout.Places.size()), sprite.PixelWidth() / 2 + bleed,
                                 sprite.PixelHeight() / 2 + bleed, 0, 0, 0});
    std::vector<stbrp_node> nodes(static_cast<std::size_t>(width));
    stbrp_context context;
    stbrp_init_target(&context, width / 2, largestPage / 2, nodes.data(), width);
    if (!stbrp_pack_rects(&context, layout.Places.data(), static_cast<int>(layout.Places.size()))) return {};
    for (auto& place : layout.Places) {
        place.x = place.x * 2 + bleed;
        place.y = place.y * 2 + bleed;
        layout.Height = std::max(layout.Height, place.y + place.h * 2 - bleed);
    }
    return layout;
}

Layout BestLayout(Atlas const& atlas) {
    if (atlas.Single) {
        auto& sprite = atlas.Sprites.front();
        return {sprite.PixelWidth(), sprite.PixelHeight(), {{}}};
    }
    // The page that is nearest to a small square.
    auto cost = [](Layout const& layout) {
        return std::pair(std::max(layout.Width, layout.Height), layout.Width * layout.Height);
    };
    std::optional<Layout> best;
    for (int width = 256; width <= largestPage; width += 256) {
        auto layout = Pack(atlas.Sprites, width);
        if (layout && (!best || cost(*layout) < cost(*best))) best = layout;
    }
    if (!best) throw Failure(atlas.Sprites.front().Origin, "atlas '" + atlas.Name + "' is too full: split it into two");
    return *best;
}

Json Describe(Atlas const& atlas, Layout const& layout) {
    auto json = Json{{"pages", {{"1", {layout.Width / 2, layout.Height / 2}}, {"2", {layout.Width, layout.Height}}}}};
    for (std::size_t i = 0; i < atlas.Sprites.size(); ++i) {
        auto& sprite = atlas.Sprites[i];
        auto [left, bottom, right, top] = sprite.Overhang;
        int x = layout.Places[i].x, y = layout.Places[i].y, w = sprite.PixelWidth(), h = sprite.PixelHeight();
        json["sprites"].push_back({{"name", sprite.Name},
                                   {"size", {sprite.Width, sprite.Height}},
                                   {"border", sprite.Border},
                                   {"pivot", sprite.Pivot},
                                   {"padding", {left, bottom, right, top}},
                                   {"rects", {{"1", {x / 2, y / 2, w / 2, h / 2}}, {"2", {x, y, w, h}}}}});
    }
    return json;
}

Picture Compose(Atlas const& atlas, Layout const& layout, std::vector<fs::path> const& pictures) {
    Picture page(layout.Width, layout.Height);
    for (std::size_t i = 0; i < pictures.size(); ++i)
        page.Place(Picture::Read(pictures[i]), layout.Places[i].x, layout.Places[i].y, atlas.Single ? 0 : bleed);
    return page;
}

// Writes the three files of an atlas and gives their paths.
std::vector<fs::path> Write(Atlas const& atlas, std::vector<fs::path> const& pictures, Cache const& cache,
                            fs::path const& output) {
    auto layout = BestLayout(atlas);
    auto description = Describe(atlas, layout).dump(1);
    auto ingredients = description;
    for (auto& picture : pictures) ingredients += picture.filename();

    auto large = cache.Get(ingredients, "@2.png", [&](auto& png) { Compose(atlas, layout, pictures).Write(png); });
    auto small = cache.Get(ingredients, "@1.png", [&](auto& png) { Picture::Read(large).Halved().Write(png); });
    auto json = cache.Get(ingredients, ".json", [&](auto& path) { std::ofstream(path) << description << '\n'; });

    auto place = (output / (atlas.Single ? "pictures" : "atlases") / atlas.Name).string();
    Deliver(large, place + "@2.png");
    Deliver(small, place + "@1.png");
    Deliver(json, place + ".json");
    return {place + "@2.png", place + "@1.png", place + ".json"};
}

void DrawAll(std::string const& table, std::string const& palette, fs::path const& icons, fs::path const& output) {
    auto atlases = ReadTable(table, Palette(XmlFile(palette)));
    std::vector<Sprite const*> sprites;
    for (auto& atlas : atlases)
        for (auto& sprite : atlas.Sprites) sprites.push_back(&sprite);

    Cache cache;
    IconSets sets(icons);
    auto pictures = Painter(cache, sets).Paint(sprites);

    std::vector<std::future<std::vector<fs::path>>> writing;
    auto next = pictures.begin();
    for (auto& atlas : atlases) {
        auto end = next + static_cast<std::ptrdiff_t>(atlas.Sprites.size());
        writing.push_back(std::async(std::launch::async,
                                     [&, own = std::vector(next, end)] { return Write(atlas, own, cache, output); }));
        next = end;
    }
    std::set<fs::path> wanted;
    for (auto& written : writing)
        for (auto& path : written.get()) wanted.insert(path);
    RemoveOthers(output / "atlases", wanted);
    RemoveOthers(output / "pictures", wanted);
}

}

int main(int count, char** arguments) {
    if (count != 5) {
        std::cerr << "usage: pictures TABLE PALETTE ICONS OUTPUT\n";
        return 2;
    }
    try {
        DrawAll(arguments[1], arguments[2], arguments[3], arguments[4]);
    } catch (std::exception const& failure) {
        std::cerr << failure.what() << '\n';
        return 1;
    }
}
