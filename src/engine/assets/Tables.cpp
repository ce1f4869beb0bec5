/*
 * Reads tables of records from XML files and looks up colours and gradients by key. Each child
 * element of a table's root is one record, which is filled through the field descriptions of its
 * type. The palette and the gradients are read on the first lookup and then kept for as long as
 * the program runs.
 */
#include "engine/assets/Tables.h"

#include "engine/assets/Packaged.h"
#include "engine/assets/TemplateFile.h"
#include "engine/values/Gradient.h"

static TemplateFile Open(std::string_view table) {
    std::string const name = "tables/" + std::string(table) + ".xml";
    auto text = Packaged::Read(name);
    if (!text) throw TemplateError(name + " is missing");
    return {name, std::move(*text)};
}

std::string Tables::Kind(std::string_view table) { return Open(table).document.document_element().name(); }

void Tables::ReadRecords(std::string_view table, std::function<void(TemplateSource const&)> const& each) {
    // The document lives only until this function returns, so `each` must not keep what it is
    // handed.
    TemplateFile const file = Open(table);
    // Comments and loose text between the elements are children too and are skipped.
    for (pugi::xml_node const row : file.document.document_element().children())
        if (row.type() == pugi::node_element) each(WrittenValue(file, {}, row));
}

// The record comes without its type, so the fields must be those of exactly that type; Parse sees
// to it.
void Tables::ParseRecord(std::string const& name, std::string text, void* record, std::span<FieldAccess const> fields) {
    TemplateFile const file(name, std::move(text));
    WrittenValue(file, {}, file.document.document_element()).ReadRecord(record, fields);
}

namespace {
// The palette is what all other colours are named after, so it holds no names itself.
struct PlainColor : Color {};
// Being a type of its own, PlainColor gets the reader below instead of the one for Color, so only
// what Color::Parse understands is accepted.
struct PaletteRow {
    std::string key;
    PlainColor value;
};
}
template <> struct TemplateValue<PlainColor> {
    static void Read(PlainColor& place, TemplateSource const& from) {
        auto const color = Color::Parse(from.Text());
        if (!color) from.Fail("is no colour");
        static_cast<Color&>(place) = *color;
    }
};
template <> struct Describe<PaletteRow> {
    static constexpr FieldList fields{Member<&PaletteRow::key>, Member<&PaletteRow::value>};
};

std::optional<Color> Tables::FindColor(std::string_view key) {
    // Read once, so later changes of the table aren't seen. If reading throws, the variable stays
    // unset and the next call tries again. Of two rows with the same key the last one counts.
    static std::map<std::string, Color, std::less<>> const palette = [] {
        std::map<std::string, Color, std::less<>> colors;
        for (PaletteRow const& row : Read<PaletteRow>("colours")) colors[row.key] = row.value;
        return colors;
    }();
    auto const found = palette.find(key);
    return found == palette.end() ? std::nullopt : std::optional(found->second);
}

namespace {
struct GradientStop {
    float at = 0;
    Color color;
};
// Each "stop" element inside the row adds one to the list, in the order of the file.
struct GradientRow {
    std::string key;
    std::vector<GradientStop> stops;
};
}
template <> struct Describe<GradientStop> {
    static constexpr FieldList fields{Member<&GradientStop::at>, Field{"colour", &GradientStop::color}};
};
template <> struct Describe<GradientRow> {
    static constexpr FieldList fields{Member<&GradientRow::key>, Field{"stop", &GradientRow::stops}};
};

Gradient const* Tables::FindGradient(std::string_view key) {
    static std::map<std::string, Gradient, std::less<>> const gradients = [] {
        std::map<std::string, Gradient, std::less<>> read;
        for (GradientRow const& row : Read<GradientRow>("gradients"))
            for (GradientStop const& stop : row.stops) {
                // A gradient keeps colour and opacity apart, so one stop gives a key in both lists
                // at the same place. Rows that share a key are joined, and a row without stops
                // leaves no gradient to find.
                read[row.key].colors.push_back({stop.at, stop.color});
                read[row.key].alphas.push_back({stop.at, stop.color.a});
            }
        return read;
    }();
    auto const found = gradients.find(key);
    // The map doesn't change after it is built, so callers may hold on to the pointer.
    return found == gradients.end() ? nullptr : &found->second;
}
