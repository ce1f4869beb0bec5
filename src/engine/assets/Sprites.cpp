#include "engine/assets/Sprites.h"

#include "engine/assets/Packaged.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/layout/CanvasScaler.h"
#include "engine/layout/Screen.h"
#include "engine/services/Log.h"
#include "engine/values/Json.h"

namespace {
// With one pixel a canvas unit, and with two.
constexpr std::size_t forms = 2;

// The file that a sprite is cut from. Atlases stay loaded, a big picture lives as long as somebody shows it.
struct Page {
    std::string file;
    bool atlas;
    std::array<float, forms> height{};
    std::array<std::weak_ptr<Texture const>, forms> loaded{};
    std::array<std::shared_ptr<Texture const>, forms> kept{};

    std::shared_ptr<Texture const> Load(std::size_t form);
};

struct Entry {
    std::shared_ptr<Page> page;
    Sprite plain; // without its texture
    std::array<Rect, forms> pixels{};
    std::array<std::weak_ptr<Sprite const>, forms> made{};
};
using Index = std::map<std::string, Entry, std::less<>>;
}

std::shared_ptr<Texture const> Page::Load(std::size_t form) {
    if (auto texture = loaded[form].lock()) return texture;
    std::shared_ptr<Texture const> texture =
        Texture::FromFile(Packaged::Folder() / (file + "@" + std::to_string(form + 1) + ".png"));
    loaded[form] = texture;
    if (atlas) kept[form] = texture;
    return texture;
}

static float Number(Json const& json) { return static_cast<float>(json.AsDouble()); }
static Edges ReadEdges(Json const& json) {
    return {Number(json[0]), Number(json[1]), Number(json[2]), Number(json[3])};
}

static void ReadPage(Index& index, std::string const& file, bool atlas) {
    Json const json = Json::Parse(Packaged::Read(file + ".json").value_or(""));
    auto const page = std::make_shared<Page>(Page{file, atlas});
    for (std::size_t form = 0; form < forms; ++form)
        page->height[form] = Number(json["pages"][std::to_string(form + 1)][1]);
    for (Json const& row : json["sprites"].Items()) {
        Entry entry{page, {}};
        entry.plain.name = row["name"].AsText();
        entry.plain.size = {Number(row["size"][0]), Number(row["size"][1])};
        entry.plain.border = ReadEdges(row["border"]);
        entry.plain.overhang = ReadEdges(row["padding"]);
        entry.plain.pivot = {Number(row["pivot"][0]), Number(row["pivot"][1])};
        for (std::size_t form = 0; form < forms; ++form) {
            Json const& rect = row["rects"][std::to_string(form + 1)];
            float const height = Number(rect[3]);
            entry.pixels[form] = {Number(rect[0]), page->height[form] - Number(rect[1]) - height, Number(rect[2]),
                                  height};
        }
        index.insert_or_assign(entry.plain.name, std::move(entry));
    }
}

static Index ReadAll() {
    Index index;
    for (char const* const folder : {"atlases", "pictures"}) {
        std::error_code missing;
        for (auto const& file : std::filesystem::recursive_directory_iterator(Packaged::Folder() / folder, missing)) {
            if (file.path().extension() != ".json") continue;
            std::string const name = file.path().lexically_relative(Packaged::Folder()).replace_extension().string();
            try {
                ReadPage(index, name, folder == std::string_view("atlases"));
            } catch (JsonError const& error) {
                Log::Error("The pictures in " + name + ".json can't be used: " + error.what());
            }
        }
    }
    return index;
}

static Index& All() {
    static Index index = ReadAll();
    return index;
}

bool Sprites::Has(std::string_view name) { return All().contains(name); }

std::vector<std::string_view> Sprites::Names() {
    std::vector<std::string_view> names;
    for (auto const& [name, entry] : All()) names.push_back(name);
    return names;
}

std::shared_ptr<Sprite const> Sprites::Find(std::string_view name) {
    static std::set<std::string, std::less<>> missing;
    auto const found = All().find(name);
    if (found == All().end()) {
        if (missing.emplace(name).second) Log::Error("There is no picture called " + std::string(name));
        return nullptr;
    }
    Entry& entry = found->second;
    std::size_t const form = CanvasScaler::PixelsPerUnit(Screen::Size(), 1) > 1.05f ? 1 : 0;
    if (auto sprite = entry.made[form].lock()) return sprite;
    auto const sprite = std::make_shared<Sprite>(entry.plain);
    sprite->texture = entry.page->Load(form);
    sprite->pixels = entry.pixels[form];
    entry.made[form] = sprite;
    return sprite;
}
