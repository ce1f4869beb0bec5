/*
 * Checks how RichText counts the letters a reader sees and how it cuts a text after some of them.
 * Valid tags count nothing, a sprite counts as one letter, and a tag that is not understood counts
 * character by character. VisibleLength and Prefix have to agree on this, as a text typed out
 * letter by letter relies on both.
 */
#include "engine/text/RichText.h"

#include <gtest/gtest.h>

TEST(RichText, CountsAndCutsWhatAReaderSees) {
    struct Case {
        std::string text;
        int length;
        int shown;
        std::string prefix;
    };
    // In the long example "Win ", "1,200" and " now" make 4 + 5 + 4 = 13. Cut at 6, the color tag
    // is still open and is closed before the bold one; cut at 11, it has already been closed. A
    // negative number shows nothing, and one beyond the end shows everything.
    Case const cases[]{
        {"Hello", 5, 3, "Hel"},
        {"Hello", 5, 9, "Hello"},
        {"Hello", 5, -1, ""},
        {"Grüße, Мир", 10, 4, "Grüß"},
        {"one\ntwo", 7, 4, "one\n"},
        // Open tags are closed again, innermost first.
        {"<b>Win <color=#FFD75EFF>1,200</color> now</b>", 13, 6, "<b>Win <color=#FFD75EFF>1,</color></b>"},
        {"<b>Win <color=#FFD75EFF>1,200</color> now</b>", 13, 11, "<b>Win <color=#FFD75EFF>1,200</color> n</b>"},
        {"<size=40>A</size><sprite=coin>B", 3, 2, "<size=40>A</size><sprite=coin>"},
        // What is no tag is text.
        {"2 < 3 > 1", 9, 5, "2 < 3"},
        {"<b>open", 7, 4, "<b>o"},
        {"</b><i><b>x</i>", 8, 5, "</b><i><</i>"},
        {"<blink>x</blink>", 16, 3, "<bl"},
        {"<color=red>x</color>", 20, 2, "<c"},
        {"<size=-4><size=x><b=1>", 22, 6, "<size="},
        // Hindi syllables are never torn: conjuncts, vowel signs before and behind, marks above.
        {"हिन्दी", 2, 1, "हि"},
        {"क्षत्रिय कर्म", 6, 1, "क्ष"},
        {"क्षत्रिय कर्म", 6, 2, "क्षत्रि"},
        {"<b>सही</b> उत्तर", 6, 1, "<b>स</b>"},
    };
    for (Case const& c : cases) {
        EXPECT_EQ(RichText::VisibleLength(c.text), c.length) << c.text;
        EXPECT_EQ(RichText::Prefix(c.text, c.shown), c.prefix) << c.text << " cut to " << c.shown;
    }
}

TEST(RichText, TypesOutLetterByLetter) {
    std::string const text = "<i>नमस्ते <b>दुनिया</b></i> & <color=#fff>world</color>!";
    int const length = RichText::VisibleLength(text);
    // The closing tags that Prefix adds must not count, or the result would be longer than i.
    for (int i = 0; i <= length; ++i) EXPECT_EQ(RichText::VisibleLength(RichText::Prefix(text, i)), i) << i;
    EXPECT_EQ(RichText::Prefix(text, length), text);
}

TEST(RichText, TakesBrokenBytesForUnknownLetters) {
    // C3 lacks its second byte, E0 A4 its third, and FF never occurs in UTF-8. The bytes have to
    // come back unchanged, not replaced.
    std::string const broken = "a\xC3<b>\xE0\xA4</b>\xFF";
    EXPECT_EQ(RichText::Prefix(broken, 100), broken);
}
