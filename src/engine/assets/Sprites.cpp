/*
 * Keeps an index of sprites by name and makes a sprite with its texture when somebody asks for it.
 * The index is filled on first use from the JSON descriptions in the packaged folder, and bundles
 * add to it or leave it later. Several entries share one Page, which stands for a picture file in
 * two sizes. Sprites and textures are remembered weakly, so they are shared while in use; only
 * atlases are also held strongly, until FreeUnused.
 */
#include "engine/assets/Sprites.h"

#include "engine/assets/Packaged.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/layout/CanvasScaler.h"
#include "engine/layout/Screen.h"
#include "engine/services/CrashReporter.h"
#include "engine/services/Log.h"
#include "engine/values/Json.h"

namespace {
// With one pixel a canvas unit, and with two.
constexpr std::size_t forms = 2;

// The file that a sprite is cut from. Atlases stay loaded, a big picture lives as long as somebody shows it.
struct Page {
    std::string file;
    // Decides whether Load also puts the texture into `kept`.
    bool atlas;
    std::shared_ptr<Packaged::Files const> bundle; // none for the game's own
    // Known from the description, before the picture itself is read.
    std::array<int, forms> width{};
    std::array<int, forms> height{};
    // Lets all sprites of a page share one texture without keeping it alive.
    std::array<std::weak_ptr<Texture const>, forms> loaded{};
    // Filled for atlases only; clearing it frees those textures that no sprite holds.
    std::array<std::shared_ptr<Texture const>, forms> kept{};

    std::string Name(std::size_t form) const { return file + "@" + std::to_string(form + 1) + ".png"; }
    // Bundles for small devices hold only the smaller form.
    bool Has(std::size_t form) const { return !bundle || bundle->contains(Name(form)); }
    std::shared_ptr<Texture const> Load(std::size_t form);
};

struct Entry {
    std::shared_ptr<Page> page;
    // Find copies this and then sets the texture and pixels of the chosen form.
    Sprite plain; // without its texture
    std::array<Rect, forms> pixels{};
    // Repeated calls of Find give the same sprite for as long as somebody holds it.
    std::array<std::weak_ptr<Sprite const>, forms> made{};
};
using Index = std::map<std::string, Entry, std::less<>>;
}

std::shared_ptr<Texture const> Page::Load(std::size_t form) {
    if (auto texture = loaded[form].lock()) return texture;
    // The function captures the name and the bundle by value, not the page, so it still works when
    // the page has left the index. The bundle's files stay alive with it.
    std::shared_ptr<Texture const> const texture =
        Texture::Later(width[form], height[form], [name = Name(form), files = bundle] {
            std::string const png = files ? files->at(name) : Packaged::Read(name).value_or("");
            return Picture::Read({reinterpret_cast<std::uint8_t const*>(png.data()), png.size()}, name);
        });
    loaded[form] = texture;
    if (atlas) kept[form] = texture;
    return texture;
}

static float NumberIn(Json const& json) { return static_cast<float>(json.AsDouble()); }
static int Side(Json const& json) {
    std::int64_t const pixels = json.AsInteger();
    // Checked before narrowing to int, so no texture gets an empty or enormous side.
    if (pixels < 1 || pixels > 8192) throw JsonError("No picture is " + std::to_string(pixels) + " pixels long");
    return static_cast<int>(pixels);
}
static Edges ReadEdges(Json const& json) {
    return {NumberIn(json[0]), NumberIn(json[1]), NumberIn(json[2]), NumberIn(json[3])};
}

static void ReadSprites(Index& index, std::shared_ptr<Page> const& page, std::string const& folder) {
    // The description of a bundle is looked up here too, so the bundle must have been given to
    // Packaged::Add before Sprites::Add.
    Json const json = Json::Parse(Packaged::Read(page->file + ".json").value_or(""));
    // The description has to give sizes for both forms, even where a bundle holds only one of the
    // pictures.
    for (std::size_t form = 0; form < forms; ++form) {
        Json const& size = json["pages"][std::to_string(form + 1)];
        page->width[form] = Side(size[0]);
        page->height[form] = Side(size[1]);
    }
    for (Json const& row : json["sprites"].Items()) {
        Entry entry{page, {}};
        entry.plain.name = folder + row["name"].AsText();
        entry.plain.size = {NumberIn(row["size"][0]), NumberIn(row["size"][1])};
        entry.plain.border = ReadEdges(row["border"]);
        entry.plain.overhang = ReadEdges(row["padding"]);
        entry.plain.pivot = {NumberIn(row["pivot"][0]), NumberIn(row["pivot"][1])};
        for (std::size_t form = 0; form < forms; ++form) {
            Json const& rect = row["rects"][std::to_string(form + 1)];
            float const height = NumberIn(rect[3]);
            // The description counts rows from the top, the sprite from the bottom. On a page 1024
            // high, a rect at 100 with height 50 starts at 1024 - 100 - 50 = 874.
            entry.pixels[form] = {NumberIn(rect[0]),
                                  static_cast<float>(page->height[form]) - NumberIn(rect[1]) - height,
                                  NumberIn(rect[2]), height};
        }
        // A name of the game's own is never replaced. One from a bundle is, so a bundle that comes
        // anew takes over, and removing the old one later leaves the new entries alone.
        auto const there = index.find(entry.plain.name);
        if (there == index.end() || there->second.page->bundle)
            index.insert_or_assign(entry.plain.name, std::move(entry));
    }
}

// The pictures that a description in the folders "atlases" and "pictures" tells of.
static void ReadPage(Index& index, std::string const& path, std::shared_ptr<Packaged::Files const> bundle = nullptr,
                     std::string const& folder = {}) {
    bool const atlas = path.starts_with("atlases/");
    if (!path.ends_with(".json") || (!atlas && !path.starts_with("pictures/"))) return;
    // A broken description costs its own pictures at most; the sprites read before the mistake
    // stay, and the other descriptions are still read.
    try {
        std::string const file = path.substr(0, path.rfind('.'));
        ReadSprites(index, std::make_shared<Page>(Page{file, atlas, std::move(bundle)}), folder);
    } catch (JsonError const& error) {
        Log::Error("The pictures in " + path + " can't be used: " + error.what());
    }
}

static Index ReadAll() {
    Index index;
    for (char const* const folder : {"atlases", "pictures"}) {
        // With an error code, a folder that isn't there gives an empty loop instead of an
        // exception.
        std::error_code missing;
        for (auto const& file : std::filesystem::recursive_directory_iterator(Packaged::Folder() / folder, missing))
            ReadPage(index, file.path().lexically_relative(Packaged::Folder()));
    }
    return index;
}

static Index& All() {
    static Index index = ReadAll();
    return index;
}

bool Sprites::Has(std::string_view name) { return All().contains(name); }

void Sprites::FreeUnused() {
    // Textures on show live on through their sprites, and `loaded` still finds them.
    for (auto& [name, entry] : All()) entry.page->kept = {};
}

void Sprites::Add(std::string const& bundle, std::shared_ptr<Packaged::Files const> const& files) {
    // The sets hold many kinds of files; ReadPage passes over those that describe no pictures.
    for (auto const& [path, content] : *files) ReadPage(All(), path, files, bundle + "/");
}
void Sprites::Remove(std::shared_ptr<Packaged::Files const> const& files) {
    // Sprites already handed out stay usable, as they hold their own texture.
    std::erase_if(All(), [&](auto const& entry) { return entry.second.page->bundle == files; });
}

// The views point at the keys of the index, so they are good only until their entry is removed.
std::vector<std::string_view> Sprites::Names() {
    std::vector<std::string_view> names;
    for (auto const& [name, entry] : All()) names.push_back(name);
    return names;
}

static std::size_t FormForScreen() { return CanvasScaler::PixelsPerUnit(Screen::Size(), 1) > 1.05f ? 1 : 0; }

float Sprites::Density() {
    // At 1.6 screen pixels a unit the larger form is used, with two pixels a unit: 2 / 1.6 = 1.25.
    return static_cast<float>(FormForScreen() + 1) / CanvasScaler::PixelsPerUnit(Screen::Size(), 1);
}

std::shared_ptr<Sprite const> Sprites::Find(std::string_view name) {
    // Remembers reported names, so a picture asked for in each frame is reported once.
    static std::set<std::string, std::less<>> missing;
    auto const found = All().find(name);
    if (found == All().end()) {
        if (missing.emplace(name).second)
            CrashReporter::Report("Sprites", "There is no picture called " + std::string(name));
        return nullptr;
    }
    Entry& entry = found->second;
    std::size_t form = FormForScreen();
    // With two forms, 1 - form is the other one.
    if (!entry.page->Has(form)) form = 1 - form;
    if (auto sprite = entry.made[form].lock()) return sprite;
    auto const sprite = std::make_shared<Sprite>(entry.plain);
    sprite->texture = entry.page->Load(form);
    // Must be of the same form as the texture, since each form has its own page and rects.
    sprite->pixels = entry.pixels[form];
    entry.made[form] = sprite;
    return sprite;
}
