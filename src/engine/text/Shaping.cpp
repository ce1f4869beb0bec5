/*
 * Turns words into placed glyphs and keeps the results, because the same words are asked for again
 * and again. A word missing from both caches is cut into runs of one font each, the runs are
 * shaped by HarfBuzz, and half letters are then tied to their neighbours. Characters uses the same
 * results to find where visible characters begin. The caches and the HarfBuzz buffer are shared
 * without a lock, so calls must not overlap.
 */
#include "engine/text/Shaping.h"

#include <hb.h>

#include "engine/text/Font.h"

namespace {
struct Key {
    Font const* font;
    std::string word;
};
// Lets a lookup do without copying the word. Key and KeyView must hash and compare alike, or
// stored words would not be found.
struct KeyView {
    Font const* font;
    std::string_view word;
};
struct Hash {
    using is_transparent = void;
    template <class K> std::size_t operator()(K const& key) const {
        return std::hash<std::string_view>()(key.word) ^ std::hash<Font const*>()(key.font) * 31;
    }
};
struct Same {
    using is_transparent = void;
    template <class A, class B> bool operator()(A const& a, B const& b) const {
        return a.font == b.font && a.word == b.word;
    }
};
using Words = std::unordered_map<Key, ShapedWord, Hash, Same>;

// Two generations: a word that was not asked for while one of them filled up is forgotten.
constexpr std::size_t generationSize = 2048;
Words recent;
Words older;

bool IsJoiner(char32_t c) { return c == 0x200C || c == 0x200D; }
bool IsMark(char32_t c) {
    // U+093D is left out because it stands as a letter of its own.
    return (c >= 0x300 && c < 0x370) || (c >= 0x93A && c <= 0x94F && c != 0x93D) || (c >= 0x900 && c <= 0x903);
}

// A half letter belongs to the one it leans on, though both are drawn apart.
void JoinHalfLetters(std::string_view word, std::vector<Glyph>& glyphs) {
    static constexpr std::string_view virama = "\u094D";
    for (std::size_t i = 1; i < glyphs.size(); ++i) {
        std::uint32_t const start = glyphs[i].cluster;
        // A cluster is the byte in the word where a glyph's letter starts. With glyphs at 0 and 6
        // and a virama in bytes 3 to 5, the second gets cluster 0 and both count as one. Going
        // left to right carries the first cluster through a longer chain.
        if (start > 0 && word.substr(0, start).ends_with(virama))
            for (std::size_t j = i; j < glyphs.size() && glyphs[j].cluster == start; ++j)
                glyphs[j].cluster = glyphs[i - 1].cluster;
    }
}

void ShapeRun(Font const& font, std::string_view word, std::size_t from, std::size_t to, ShapedWord& shaped) {
    // Joined letters would be coloured, counted and typed out as one.
    static hb_feature_t const separate[]{
        {HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END},
        {HB_TAG('c', 'l', 'i', 'g'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END}};
    static hb_buffer_t* const buffer = hb_buffer_create();
    hb_buffer_clear_contents(buffer);
    // HarfBuzz gets the whole word with the run's range, so clusters count from the start of the
    // word and not of the run.
    hb_buffer_add_utf8(buffer, word.data(), static_cast<int>(word.size()), static_cast<unsigned>(from),
                       static_cast<int>(to - from));
    hb_buffer_guess_segment_properties(buffer);
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    bool const joins = hb_buffer_get_script(buffer) == HB_SCRIPT_DEVANAGARI;
    // Devanagari keeps the font's own features, as its syllables are built by joining.
    hb_shape(font.Shaper(), buffer, joins ? nullptr : separate, joins ? 0 : std::size(separate));

    // Makes widths independent of the font size: an advance of 1024 in a font of 2048 units
    // becomes 0.5.
    float const em = 1.f / static_cast<float>(hb_face_get_upem(hb_font_get_face(font.Shaper())));
    unsigned count = 0;
    hb_glyph_info_t const* const infos = hb_buffer_get_glyph_infos(buffer, &count);
    hb_glyph_position_t const* const places = hb_buffer_get_glyph_positions(buffer, nullptr);
    for (unsigned i = 0; i < count; ++i) {
        float const advance = static_cast<float>(places[i].x_advance) * em;
        shaped.glyphs.push_back({&font, infos[i].codepoint, infos[i].cluster, advance,
                                 static_cast<float>(places[i].x_offset) * em,
                                 static_cast<float>(places[i].y_offset) * em, joins});
        shaped.width += advance;
    }
}

// Cuts the word where the font lacks a letter; marks and joiners stay with the letter they belong to.
ShapedWord ShapeAnew(Font const& font, std::string_view word) {
    ShapedWord shaped;
    std::size_t runStart = 0;
    Font const* runFont = nullptr;
    for (std::size_t at = 0; at < word.size();) {
        std::size_t const start = at;
        char32_t const character = Shaping::Next(word, at);
        // Only at the start of a word, with no letter before it, does a mark choose a font itself.
        if (runFont && (IsMark(character) || IsJoiner(character))) continue;
        Font const& own = font.For(character);
        if (runFont && &own != runFont) {
            ShapeRun(*runFont, word, runStart, start, shaped);
            runStart = start;
        }
        runFont = &own;
    }
    if (runFont) ShapeRun(*runFont, word, runStart, word.size(), shaped);
    // Waits for all runs, since a half letter and its neighbour may come from different ones.
    JoinHalfLetters(word, shaped.glyphs);
    return shaped;
}
}

// The reference outlives later calls, but not for ever: moving a generation, or one word between
// them, leaves the word at its address, and it goes when its generation is dropped.
ShapedWord const& Shaping::Shape(Font const& font, std::string_view word) {
    KeyView const key{&font, word};
    if (auto const known = recent.find(key); known != recent.end()) return known->second;
    // Comes before anything is inserted, so `recent` never exceeds its size. What was in `older`
    // until now is dropped here.
    if (recent.size() >= generationSize) {
        older = std::move(recent);
        recent.clear();
    }
    if (auto const known = older.find(key); known != older.end())
        return recent.insert(older.extract(known)).position->second;
    return recent.emplace(Key{&font, std::string(word)}, ShapeAnew(font, word)).first->second;
}

std::vector<std::uint32_t> Shaping::Characters(std::string_view text) {
    static constexpr std::string_view blanks = " \t\n";
    std::vector<std::uint32_t> starts;
    for (std::size_t at = 0; at < text.size();) {
        if (blanks.find(text[at]) != blanks.npos) {
            starts.push_back(static_cast<std::uint32_t>(at++));
            continue;
        }
        std::size_t const end = std::min(text.find_first_of(blanks, at), text.size());
        std::uint32_t const wordStart = static_cast<std::uint32_t>(at);
        std::uint32_t last = ~0u;
        // The font is fixed, so the count doesn't depend on the one a text is shown in. A new
        // character begins where the cluster changes; "ab c" gives 0, 1, 2 and 3, the blank
        // counting as one.
        for (Glyph const& glyph : Shape(Font::Named("Open Sans"), text.substr(at, end - at)).glyphs)
            if (std::exchange(last, glyph.cluster) != glyph.cluster) starts.push_back(wordStart + glyph.cluster);
        at = end;
    }
    return starts;
}

// `at` must lie inside the text and moves on by at least one byte, so loops over broken text end
// too.
char32_t Shaping::Next(std::string_view text, std::size_t& at) {
    static constexpr char32_t broken = 0xFFFD;
    static constexpr char32_t least[]{0, 0x80, 0x800, 0x10000}; // that takes so many bytes more
    auto const lead = static_cast<unsigned char>(text[at++]);
    if (lead < 0x80) return lead;
    std::size_t const following = lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : 1;
    // Refuses stray following bytes and leads that could only start overlong or too large values.
    if (lead < 0xC2 || lead > 0xF4) return broken;
    // Keeps the lead's own bits: E0 A4 95 gives 0, then 0x24, then 0x915.
    char32_t character = lead & (0x3F >> following);
    for (std::size_t i = 0; i < following; ++i) {
        // The byte that doesn't fit isn't consumed, so the next call reads it as a lead.
        if (at == text.size() || (static_cast<unsigned char>(text[at]) & 0xC0) != 0x80) return broken;
        character = character << 6 | (static_cast<unsigned char>(text[at++]) & 0x3F);
    }
    bool const surrogate = character >= 0xD800 && character < 0xE000;
    return character < least[following] || surrogate || character > 0x10FFFF ? broken : character;
}
