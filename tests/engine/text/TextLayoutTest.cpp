/*
 * Shapes texts with real fonts and checks where their lines break and how large they become. The
 * order is always Shape, then Break, and then Lines and Size; Break may be repeated with other
 * widths without shaping again. Widths in the cases depend on the fonts, so another font file can
 * move the breaks. Sizes are compared with each other where possible, not with fixed numbers.
 */
#include "engine/text/TextLayout.h"

#include <gtest/gtest.h>

#include "engine/text/Font.h"

// Size 20 is what the scales further down refer to: a scale of 2 means letters of size 40.
static TextLayout::Form const form{&Font::Named("Open Sans"), 20};

// The lines as a reader sees them.
static std::vector<std::string> LinesOf(std::string const& text, float width, TextLayout::Form const& with = form) {
    TextLayout layout;
    layout.Shape(text, with);
    layout.Break(width);
    std::vector<std::string> lines;
    auto const& letters = layout.Letters();
    for (auto const& line : layout.Lines()) {
        // Lines hold indices of letters, and the letters know their byte in the text. A last empty
        // line begins behind the last letter, where there is nothing to look up, so the end of the
        // text stands in.
        std::size_t const from = line.first < letters.size() ? letters[line.first].byte : text.size();
        std::size_t const to = line.end < letters.size() ? letters[line.end].byte : text.size();
        // Cut from the source, so tags between the letters stay in, while those before the first
        // letter of a line are lost.
        std::string shown = line.first == line.end ? "" : text.substr(from, to - from);
        while (!shown.empty() && std::isspace(static_cast<unsigned char>(shown.back()))) shown.pop_back();
        lines.push_back(shown);
        EXPECT_LE(line.width, width + 0.01f) << shown;
    }
    return lines;
}

TEST(TextLayout, BreaksLines) {
    using Lines = std::vector<std::string>;
    struct Case {
        std::string text;
        float width;
        Lines lines;
    };
    // A line break always ends a line, even an empty one, and an empty text still has one line. A
    // hyphen allows a break behind it within a word, but not behind the minus of -5. Only a word
    // too long for a whole line is cut between letters.
    Case const cases[]{
        {"Which planet has the tallest volcano?", 1000, {"Which planet has the tallest volcano?"}},
        {"Which planet has the tallest volcano?", 200, {"Which planet has the", "tallest volcano?"}},
        {"One\n\nTwo  three ", 1000, {"One", "", "Two  three"}},
        {"", 100, {""}},
        {"A well-known story", 80, {"A well-", "known", "story"}},
        {"-5 - 50", 30, {"-5 -", "50"}},
        {"Rindfleischetikettierung", 100, {"Rindfleisc", "hetikettier", "ung"}},
        {"Какая планета самая большая?", 165, {"Какая планета", "самая большая?"}},
        {"सौर मंडल का सबसे बड़ा ग्रह कौन सा है?", 160, {"सौर मंडल का सबसे", "बड़ा ग्रह कौन सा है?"}},
        {"<b>Bold</b>face <i>and</i> thin", 90, {"Bold</b>face", "and</i> thin"}},
    };
    for (Case const& c : cases) EXPECT_EQ(LinesOf(c.text, c.width), c.lines) << c.text;
}

TEST(TextLayout, GivesBackTheWidthItAskedFor) {
    TextLayout layout;
    // The width from Size goes straight back into Break. If rounding made it a trifle too small,
    // the last word would fall into a second line; the uneven size of 23.7 invites that.
    for (std::string const text : {"12,450", "Walk away · 900", "Ты выиграл!", "आपने जीत लिया"}) {
        layout.Shape(text, {&Font::Named("Open Sans ExtraBold"), 23.7f, 1, 1.3f});
        layout.Break(std::numeric_limits<float>::infinity());
        layout.Break(layout.Size().x);
        EXPECT_EQ(layout.Lines().size(), 1u) << text;
    }
}

TEST(TextLayout, FindsTheLargestSizeThatFits) {
    TextLayout layout;
    layout.Shape("Which planet has the tallest volcano in the Solar System?", form);
    float const scale = layout.FittingScale({300, 80}, true, 8, 60);
    // Letters enlarged by a scale within 300 break like unscaled letters within 300 divided by it.
    // At a scale of 2 the lines are broken at 150 and the result is doubled.
    auto const needed = [&](float at) {
        layout.Break(300 / at);
        return layout.Size() * at;
    };
    EXPECT_LE(needed(scale).y, 80.02f);
    // Half a size more, a scale of 0.025 here, must no longer fit; otherwise the scale found was
    // not the largest.
    EXPECT_GT(needed(scale + 0.5f / form.size).y, 80);
    // Never below the minimum, never beyond the maximum, and no word is cut to get larger letters.
    EXPECT_FLOAT_EQ(layout.FittingScale({10, 10}, true, 8, 60) * form.size, 8);
    EXPECT_FLOAT_EQ(layout.FittingScale({5000, 5000}, true, 8, 60) * form.size, 60);
    layout.Shape("Rindfleischetikettierung", form);
    // At size 20 this word fills more than two lines of 100, as seen above. To stay in one piece
    // it has to shrink below 10, although the height would leave room for cut lines.
    EXPECT_LT(layout.FittingScale({100, 500}, true, 5, 60) * form.size, 10);
}

TEST(TextLayout, MeasuresTagsAndFallBackLetters) {
    TextLayout layout;
    auto const size = [&](std::string_view text) {
        layout.Shape(text, form);
        layout.Break(std::numeric_limits<float>::infinity());
        return layout.Size();
    };
    // 40 is twice the size in the form, so the width doubles exactly.
    EXPECT_FLOAT_EQ(size("<size=40>ab</size>").x, size("ab").x * 2);
    // The largest letter decides the height of the line; the small x beside it adds nothing.
    EXPECT_FLOAT_EQ(size("x<size=40>a</size>").y, size("a").y * 2);
    EXPECT_GT(size("<b>ab</b>").x, size("ab").x);
    // Called for what it leaves in layout, whose letters are looked at next.
    size("a क Ж");
    for (auto const& letter : layout.Letters())
        EXPECT_TRUE(letter.id || letter.blank) << "a letter is missing from the fonts";
    // Letter 1 is the space, so 2 is the Hindi letter, which comes from another font than the
    // Latin one.
    EXPECT_NE(layout.Letters()[0].font, layout.Letters()[2].font);
}

TEST(TextLayout, SpacesLettersOutButDoesNotTearAHindiWordApart) {
    auto const growth = [](std::string_view word) {
        auto const width = [&](float letterSpacing) {
            TextLayout::Form spaced = form;
            spaced.letterSpacing = letterSpacing;
            TextLayout layout;
            layout.Shape(word, spaced);
            layout.Break(1000);
            return layout.Size().x;
        };
        return width(3) - width(0);
    };
    // Four letters have three gaps of 3, which makes 9; nothing is added behind the last.
    EXPECT_NEAR(growth("PLAY"), 9, 0.01);
    // The letters of a Hindi word hang on one common line, which spacing would tear.
    EXPECT_NEAR(growth("मेहमान"), 0, 0.01);
}
