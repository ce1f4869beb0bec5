/*
 * Draws letters with FreeType, packs them into one texture and remembers where each lies under a
 * key made of everything that changes its look. A request is first looked up, and only an unknown
 * one is drawn, placed and written. Nothing is ever taken off a page; when one has no room, the
 * whole text is looked up again on a fresh page, so that its letters share one texture.
 */
#include "engine/text/GlyphPage.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H
#define STBRP_STATIC
#define STB_RECT_PACK_IMPLEMENTATION
#include <stb/stb_rect_pack.h>

#include "engine/graphics/Texture.h"
#include "engine/services/Log.h"
#include "engine/text/Font.h"

namespace {
struct FreeGlyph {
    void operator()(FT_Glyph glyph) const { FT_Done_Glyph(glyph); }
};
using DrawnGlyph = std::unique_ptr<std::remove_pointer_t<FT_Glyph>, FreeGlyph>;
}

// The context points into `nodes`, so a Packer must not be copied or moved. With as many nodes as
// the page is wide, the packing cannot run out of them.
struct GlyphPage::Packer {
    stbrp_context context;
    std::vector<stbrp_node> nodes = std::vector<stbrp_node>(side);

    Packer() { stbrp_init_target(&context, side, side, nodes.data(), side); }
    std::optional<stbrp_rect> Place(int width, int height) {
        stbrp_rect place{0, width, height, 0, 0, 0};
        return stbrp_pack_rects(&context, &place, 1) ? std::optional(place) : std::nullopt;
    }
};

GlyphPage::GlyphPage()
    : texture(Texture::Mask(side, side))
    , packer(std::make_unique<Packer>()) {
    static constexpr int patch = 4;
    std::array<std::uint8_t, patch * patch> white;
    white.fill(255);
    // The first place is the corner at 0, 0, where `solid` expects its white. The extra row and
    // column keep neighbours away from the patch.
    packer->Place(patch + 1, patch + 1);
    texture->Write(0, 0, patch, patch, white);
}
GlyphPage::~GlyphPage() = default;

std::shared_ptr<GlyphPage> GlyphPage::With(std::span<GlyphRequest const> requests,
                                           std::vector<GlyphPicture>& pictures) {
    static std::shared_ptr<GlyphPage> newest = std::make_shared<GlyphPage>();
    if (newest->Find(requests, pictures)) return newest;
    // Letters the old page did take stay there for the texts that hold it.
    newest = std::make_shared<GlyphPage>();
    if (!newest->Find(requests, pictures)) Log::Error("A text has more letters than one texture can hold");
    return newest;
}

bool GlyphPage::Find(std::span<GlyphRequest const> requests, std::vector<GlyphPicture>& pictures) {
    pictures.clear();
    bool all = true;
    for (GlyphRequest const& request : requests) {
        GlyphPicture const* const found = Find(request);
        // Goes on after a failure, so that `pictures` has one entry for each request, in the same
        // order.
        all = all && found;
        pictures.push_back(found ? *found : GlyphPicture());
    }
    return all;
}

static std::uint64_t Quarters(float pixels) { return static_cast<std::uint64_t>(std::lround(pixels * 4)); }

static std::uint64_t KeyOf(GlyphRequest const& request) {
    // From the lowest bit: 24 for the glyph, 12 for the size, 2 for the shift, 12 for the outline,
    // then the font. A value too large for its field would run into the next; size 200 gives 800,
    // well below 4096. Sizes that round to the same quarter share a picture: 12.3 becomes 49
    // quarters, or 12.25 pixels.
    return request.id | Quarters(request.size) << 24 | static_cast<std::uint64_t>(request.quarter) << 36 |
           Quarters(request.outline) << 38 | static_cast<std::uint64_t>(request.font->Number()) << 50;
}

static DrawnGlyph Draw(GlyphRequest const& request) {
    FT_Face const face = request.font->Face();
    FT_Glyph glyph = nullptr;
    // FreeType counts in 64ths, hence 16 for each quarter. Without a resolution it takes 72 dpi,
    // where a point is a pixel.
    if (!face || FT_Set_Char_Size(face, 0, static_cast<FT_F26Dot6>(Quarters(request.size) * 16), 0, 0) ||
        FT_Load_Glyph(face, request.id, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) || FT_Get_Glyph(face->glyph, &glyph))
        return nullptr;
    if (request.outline > 0) {
        FT_Stroker stroker = nullptr;
        if (!FT_Stroker_New(glyph->library, &stroker)) {
            FT_Stroker_Set(stroker, static_cast<FT_Fixed>(Quarters(request.outline) * 16), FT_STROKER_LINECAP_ROUND,
                           FT_STROKER_LINEJOIN_ROUND, 0);
            // Replaces the glyph by its outer border, so it grows by the outline on each side.
            FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
            FT_Stroker_Done(stroker);
        }
    }
    FT_Vector shift{request.quarter * 16, 0};
    FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, &shift, true);
    return DrawnGlyph(glyph);
}

GlyphPicture const* GlyphPage::Find(GlyphRequest const& request) {
    std::uint64_t const key = KeyOf(request);
    if (auto const found = known.find(key); found != known.end()) return &found->second;

    DrawnGlyph const glyph = Draw(request);
    // An undrawable letter, like a blank one below, is remembered as an empty picture and not
    // tried again. Null is kept for a full page.
    if (!glyph || glyph->format != FT_GLYPH_FORMAT_BITMAP) return &known[key];
    auto const& drawn = *reinterpret_cast<FT_BitmapGlyph>(glyph.get());
    int const width = static_cast<int>(drawn.bitmap.width), height = static_cast<int>(drawn.bitmap.rows);
    if (!width || !height) return &known[key];

    // An empty pixel all around, so that letters have soft edges when they turn or grow.
    int const fullWidth = width + 2, fullHeight = height + 2;
    auto const place = packer->Place(fullWidth, fullHeight);
    if (!place) return nullptr;
    std::vector<std::uint8_t> pixels(static_cast<std::size_t>(fullWidth) * static_cast<std::size_t>(fullHeight));
    for (int row = 0; row < height; ++row)
        std::copy_n(drawn.bitmap.buffer + row * drawn.bitmap.pitch, width, pixels.data() + (row + 1) * fullWidth + 1);
    texture->Write(place->x, place->y, fullWidth, fullHeight, pixels);
    // The border moves the corner out by one: a drawing of 10 by 12 with left 1 and top 12 is kept
    // as 12 by 14 with left 0 and top 13.
    return &(known[key] = {static_cast<std::uint16_t>(place->x), static_cast<std::uint16_t>(place->y),
                           static_cast<std::uint16_t>(fullWidth), static_cast<std::uint16_t>(fullHeight),
                           static_cast<std::int16_t>(drawn.left - 1), static_cast<std::int16_t>(drawn.top + 1)});
}
