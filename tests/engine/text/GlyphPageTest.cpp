/*
 * Fills glyph pages with the same glyphs at ever larger sizes and checks who keeps the pages
 * alive. GlyphPage::With returns the page that holds all requested glyphs and puts their pictures
 * into the vector. Pages are shared pointers, so the use counts tell whether a full page would go
 * once its last text lets go.
 */
#include "engine/text/GlyphPage.h"

#include <gtest/gtest.h>

#include "engine/text/Font.h"

static std::vector<GlyphRequest> Alphabet(float size) {
    std::vector<GlyphRequest> requests;
    // 26 glyphs, given by their index in the font and not by character.
    for (std::uint32_t glyph = 36; glyph < 62; ++glyph)
        requests.push_back({&Font::Named("Open Sans Bold"), glyph, size});
    return requests;
}

TEST(GlyphPage, LettersNobodyUsesLeaveWithTheirPage) {
    std::vector<GlyphPicture> pictures;
    auto const first = GlyphPage::With(Alphabet(30), pictures);
    // Watches the page without keeping it alive.
    std::weak_ptr<GlyphPage> crowded = first;
    EXPECT_EQ(GlyphPage::With(Alphabet(30), pictures), first);

    // A counter that grows and grows fills page after page.
    int moves = 0;
    std::shared_ptr<GlyphPage> last = first;
    // 280 sizes, from 60 to 199.5. Steps of 0.5 are exact in a float, so no size comes up twice.
    for (float size = 60; size < 200; size += 0.5f) {
        auto const page = GlyphPage::With(Alphabet(size), pictures);
        // exchange stores the new page and hands back the previous one, so this counts how often
        // the text moved to another page.
        if (std::exchange(last, page) != page) ++moves;
        for (GlyphPicture const& picture : pictures)
            ASSERT_GT(picture.width, 0) << "all letters of a text share a page";
    }
    EXPECT_GT(moves, 2);
    EXPECT_EQ(crowded.lock(), first) << "a text still shows it";
    // Only this test still holds the first page. The pointer from lock() above was gone at the end
    // of its statement and does not count.
    EXPECT_EQ(first.use_count(), 1);
    // The current page has one more owner besides this test, so it stays available for the next
    // text.
    EXPECT_EQ(last.use_count(), 2);
}
