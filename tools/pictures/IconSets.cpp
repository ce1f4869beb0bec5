/*
 * Finds icons named "SET:ICON" in folders of icon sets. Identity needs just the set's small
 * package file, while Svg streams the large one through Reader, which collects the drawings and
 * aliases and joins them at the end. Both keep what they have read in maps by folder, so a set is
 * read once and later questions are answered from memory. These maps have no lock, so calls must
 * not overlap.
 */
#include "IconSets.h"

#include "Row.h"
#include <fstream>
#include <nlohmann/json.hpp>

namespace {

// Picks the SVG texts out of a set while it is read; a set has a hundred megabytes, too much for a tree in memory.
// { "icons": { NAME: { "body", "width", "height" } }, "aliases": { NAME: { "parent" } }, "width", "height" }
class Reader : public nlohmann::json_sax<nlohmann::json> {
public:
    // Documents are put together only here, because the width and height for the whole set may
    // come after its icons.
    std::map<std::string, std::string> Finish() {
        std::map<std::string, std::string> icons;
        for (auto& [name, icon] : drawings) icons[name] = icon.Document(width, height);
        // An alias gets a copy of its parent's document. One whose parent is not found is left
        // out, and `emplace` keeps a drawing that already has the name.
        for (auto& [name, parent] : parents)
            if (auto found = icons.find(parent); found != icons.end()) icons.emplace(name, found->second);
        return icons;
    }

    bool key(string_t& name) override {
        path.back() = name;
        return true;
    }
    bool string(string_t& value) override {
        // Moving the text out is possible since the next line asks for another first key and so
        // cannot use it as well.
        if (path.size() == 3 && path[0] == "icons" && path[2] == "body") drawings[path[1]].Body = std::move(value);
        if (path.size() == 3 && path[0] == "aliases" && path[2] == "parent") parents[path[1]] = value;
        return true;
    }
    // The parser reports numbers by kind, and a size may come as any of them.
    bool number_unsigned(number_unsigned_t value) override { return Size(static_cast<float>(value)); }
    bool number_integer(number_integer_t value) override { return Size(static_cast<float>(value)); }
    bool number_float(number_float_t value, string_t const&) override { return Size(static_cast<float>(value)); }
    bool start_object(std::size_t) override { return path.emplace_back(), true; }
    bool end_object() override { return path.pop_back(), true; }
    bool start_array(std::size_t) override { return true; }
    bool end_array() override { return true; }
    bool null() override { return true; }
    bool boolean(bool) override { return true; }
    bool binary(binary_t&) override { return true; }
    // Throwing here is what lets Svg ignore the result of sax_parse.
    bool parse_error(std::size_t, std::string const&, nlohmann::detail::exception const& error) override {
        throw Failure(error.what());
    }

private:
    struct Drawing {
        std::string Body;
        float Width = 0, Height = 0;

        // An icon without a size of its own, which shows as 0, takes that of the set.
        std::string Document(float width, float height) const {
            std::ostringstream out;
            out << "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' viewBox='0 0 "
                << (Width > 0 ? Width : width) << ' ' << (Height > 0 ? Height : height) << "'>" << Body << "</svg>";
            return out.str();
        }
    };

    bool Size(float value) {
        bool whole = path.size() == 1, one = path.size() == 3 && path[0] == "icons";
        if (whole && path[0] == "width") width = value;
        if (whole && path[0] == "height") height = value;
        if (one && path[2] == "width") drawings[path[1]].Width = value;
        if (one && path[2] == "height") drawings[path[1]].Height = value;
        return true;
    }

    // The current key of every open object, outermost first: at the text of an owl it is "icons",
    // "owl", "body". Arrays add no level.
    std::vector<std::string> path;
    std::map<std::string, Drawing> drawings;
    std::map<std::string, std::string> parents;
    // Used when the set gives no size.
    float width = 16, height = 16;
};

}

std::filesystem::path IconSets::FolderOf(std::string const& icon) const {
    auto colon = icon.find(':');
    if (colon == icon.npos) throw Failure("'" + icon + "' is not of the form SET:ICON");
    auto set = folder / icon.substr(0, colon);
    if (!exists(set / "icons.json")) throw Failure("there is no icon set '" + icon.substr(0, colon) + "'");
    return set;
}

std::string IconSets::Identity(std::string const& icon) {
    auto set = FolderOf(icon);
    auto& version = versions[set];
    // An empty version means that it has not been read yet.
    if (version.empty()) version = nlohmann::json::parse(ReadFile(set / "package.json")).at("version");
    return icon + "@" + version;
}

std::optional<std::string> IconSets::Svg(std::string const& icon) {
    auto set = FolderOf(icon);
    auto& icons = sets[set];
    // Empty means not read yet. The whole set is converted at once, so the first icon of a set is
    // the slow one.
    if (icons.empty()) {
        std::ifstream in(set / "icons.json");
        Reader reader;
        nlohmann::json::sax_parse(in, &reader);
        icons = reader.Finish();
    }
    auto found = icons.find(icon.substr(icon.find(':') + 1));
    return found == icons.end() ? std::nullopt : std::optional(found->second);
}
