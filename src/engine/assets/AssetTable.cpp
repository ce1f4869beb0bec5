/*
 * Reads asset tables from their XML files and keeps each one that was found for the rest of the
 * run. Names of pictures and templates are checked while a table is read, but the assets
 * themselves are loaded only when a row is asked for.
 */
#include "engine/assets/AssetTable.h"

#include "engine/assets/Packaged.h"
#include "engine/assets/Sprites.h"
#include "engine/assets/Tables.h"

// An empty name is what a table without a default holds, so it answers with null and looks nothing
// up.
std::shared_ptr<Sprite const> SpriteName::Load() const { return name.empty() ? nullptr : Sprites::Find(name); }
std::shared_ptr<Template const> TemplateName::Load() const { return name.empty() ? nullptr : Template::Get(name); }

template <> struct TemplateValue<SpriteName> {
    static void Read(SpriteName& place, TemplateSource const& from) {
        place.name = from.Text();
        // Only asks whether the picture exists, so a wrong name shows up when the table is read
        // and not when its row is first used.
        if (!Sprites::Has(place.name)) TemplateText::FailForAsset(from, "names no picture");
    }
};
template <> struct TemplateValue<TemplateName> {
    static void Read(TemplateName& place, TemplateSource const& from) {
        place.name = from.Text();
        if (!Packaged::Has("templates/" + place.name + ".xml")) TemplateText::FailForAsset(from, "names no template");
    }
};

// The element of a row.
template <class Value> static constexpr std::string_view kind = "";
template <> constexpr std::string_view kind<SpriteName> = "sprite";
template <> constexpr std::string_view kind<TemplateName> = "template";
template <> constexpr std::string_view kind<Color> = "colour";
template <> constexpr std::string_view kind<Gradient> = "gradient";

template <class Value> struct Describe<AssetTableRow<Value>> {
    static constexpr std::string_view name = kind<Value>;
    static constexpr FieldList fields{Member<&AssetTableRow<Value>::key>, Member<&AssetTableRow<Value>::value>};
};
template <class Value> struct Describe<AssetTable<Value>> {
    static constexpr std::string_view name = "table";
    static constexpr FieldList fields{Field{kind<Value>, &AssetTable<Value>::rows},
                                      Field{"default", &AssetTable<Value>::otherwise}};
};

template <class Value> std::shared_ptr<AssetTable<Value> const> AssetTable<Value>::Find(std::string_view file) {
    // Each kind of value has its own map, so one file name can't return a table of another kind.
    static std::map<std::string, std::shared_ptr<AssetTable const>, std::less<>> read;
    if (auto const found = read.find(file); found != read.end()) return found->second;
    std::string const name = "tables/" + std::string(file) + ".xml";
    auto text = Packaged::Read(name);
    // A missing table is not remembered, so the next call looks for it again.
    if (!text) return nullptr;
    auto table = std::make_shared<AssetTable const>(Tables::Parse<AssetTable>(name, std::move(*text)));
    return read.emplace(file, std::move(table)).first->second;
}
// `Find` is defined only in this file, so another kind of value needs its line here and its
// element name in `kind`.
template class AssetTable<SpriteName>;
template class AssetTable<TemplateName>;
template class AssetTable<Color>;
template class AssetTable<Gradient>;
