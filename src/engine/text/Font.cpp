/*
 * Keeps a fixed table of fonts and loads each one the first time it is asked for by name. A loaded
 * font stays in a map for good, so references to it can be kept and compared by address. Bolder,
 * slanted and fall-back fonts are names in the same table and go through the same lookup, so they
 * too are loaded only when needed.
 */
#include "engine/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ot.h>
#include <hb.h>

#include "engine/assets/Packaged.h"
#include "engine/services/CrashReporter.h"
#include "engine/services/Log.h"

// `file` has neither folder nor extension. An empty name in the last three means that there is no
// such relative.
struct Font::Row {
    std::string_view name;
    std::string_view file;
    std::string_view bolder;
    std::string_view slanted;
    std::string_view fallback;
};

// The first row stands in for unknown names, and a row's index is its font's number.
Font::Row const Font::rows[]{
    {"Open Sans", "OpenSans-Regular", "Open Sans Bold", "Open Sans Italic", "Noto Sans Devanagari"},
    {"Open Sans Italic", "OpenSans-Italic", "Open Sans Bold Italic", "", "Noto Sans Devanagari"},
    {"Open Sans Semibold", "OpenSans-Semibold", "Open Sans ExtraBold", "Open Sans Semibold Italic",
     "Noto Sans Devanagari Bold"},
    {"Open Sans Semibold Italic", "OpenSans-SemiboldItalic", "Open Sans ExtraBold Italic", "",
     "Noto Sans Devanagari Bold"},
    {"Open Sans Bold", "OpenSans-Bold", "Open Sans ExtraBold", "Open Sans Bold Italic", "Noto Sans Devanagari Bold"},
    {"Open Sans Bold Italic", "OpenSans-BoldItalic", "Open Sans ExtraBold Italic", "", "Noto Sans Devanagari Bold"},
    {"Open Sans ExtraBold", "OpenSans-ExtraBold", "", "Open Sans ExtraBold Italic", "Noto Sans Devanagari Bold"},
    {"Open Sans ExtraBold Italic", "OpenSans-ExtraBoldItalic", "", "", "Noto Sans Devanagari Bold"},
    {"Noto Sans Devanagari", "NotoSansDevanagari-Regular", "Noto Sans Devanagari Bold", "", ""},
    {"Noto Sans Devanagari Bold", "NotoSansDevanagari-Bold", "", "", ""},
};

static FT_Library Library() {
    // Made at the first call; if that throws, the next call tries again.
    static FT_Library const library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made)) throw std::runtime_error("FreeType does not start");
        return made;
    }();
    return library;
}

bool Font::Exists(std::string_view name) { return std::ranges::find(rows, name, &Row::name) != std::end(rows); }

Font const& Font::Named(std::string_view name) {
    static std::map<std::string, std::unique_ptr<Font const>, std::less<>> fonts;
    static std::set<std::string, std::less<>> missing;
    if (auto const known = fonts.find(name); known != fonts.end()) return *known->second;

    auto const* const row = std::ranges::find(rows, name, &Row::name);
    if (row == std::end(rows)) {
        if (missing.emplace(name).second)
            CrashReporter::Report("Font", "There is no font \"" + std::string(name) + "\"");
        // Ends after one step, as this name is in the table.
        return Named(rows[0].name);
    }
    return *fonts.emplace(name, std::unique_ptr<Font const>(new Font(*row))).first->second;
}

Font::Font(Row const& ownRow)
    : row(ownRow) {
    std::filesystem::path const file = Packaged::Folder() / "fonts" / (std::string(row.file) + ".ttf");
    hb_blob_t* const blob = hb_blob_create_from_file(file.c_str());
    unsigned length = 0;
    char const* const data = hb_blob_get_data(blob, &length);
    hb_face_t* const shaperFace = hb_face_create(blob, 0);
    shaper = hb_font_create(shaperFace);
    hb_face_destroy(shaperFace);
    hb_blob_destroy(blob); // the face keeps the file mapped

    // FreeType doesn't copy the data but reads it from the blob, which lives as long as `shaper`
    // does. An unreadable font remains as an object without a face and with the default measures,
    // so users of Face must expect null.
    if (!length || FT_New_Memory_Face(Library(), reinterpret_cast<FT_Byte const*>(data), length, 0, &face)) {
        face = nullptr;
        Log::Error("The font " + file.string() + " can't be read");
        return;
    }
    float const unitsPerEm = face->units_per_EM;
    ascent = static_cast<float>(face->ascender) / unitsPerEm;
    // FreeType counts below the baseline as negative. With 1000 units per em, an ascender of 1069
    // and a descender of -293 give 1.069 and 0.293, a line height of 1.362.
    descent = static_cast<float>(-face->descender) / unitsPerEm;
}

Font::~Font() {
    // The face goes first, since it still reads from the memory that `shaper` keeps.
    if (face) FT_Done_Face(face);
    hb_font_destroy(shaper);
}

unsigned Font::Number() const { return static_cast<unsigned>(&row - rows); }
Font const& Font::Bolder() const { return row.bolder.empty() ? *this : Named(row.bolder); }
Font const& Font::Slanted() const { return row.slanted.empty() ? *this : Named(row.slanted); }

Font const& Font::For(char32_t character) const {
    // Looks one step far only: the fall-back's own fall-back isn't asked. When neither has the
    // character it stays with this font, which then shows its sign for a missing letter.
    if (Has(character) || row.fallback.empty()) return *this;
    Font const& fallback = Named(row.fallback);
    return fallback.Has(character) ? fallback : *this;
}

bool Font::Has(char32_t character) const {
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(shaper, character, &glyph);
}
