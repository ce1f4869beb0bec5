/*
 * Rewrites Hindi text for a font that is drawn character by character. ForDisplay decides whether
 * that is needed by looking for one glyph, and Correct does the work: it decodes the text, applies
 * each row of a fixed table from top to bottom, moves the vowel signs that are left, and encodes
 * the result again. The order of the rows is part of the logic, since later rows look for what
 * earlier ones have written.
 */
#include "services/language/HindiCorrector.h"

#include "core/texts/Utf8.h"
#include "engine/text/Font.h"

namespace {

// One replacement: each run of Source becomes Dest. Both view string literals, so a row owns
// nothing. Longer clusters have to stand above their parts: U+0915 U+094D U+0937 becomes U+F337
// only because its row comes before the one that turns U+0915 U+094D into U+F33A.
struct GSUB {
    std::u32string_view Source;
    std::u32string_view Dest;
};

// Each row works on what the rows before it have made.
constexpr GSUB gsub[]{
    {U"\u091F\u094D\u091F", U"\uF5A2\uF61F"},
    {U"\u0920\u094D\u0920", U"\uF5A3\uF625"},
    {U"\u0921\u094D\u0921", U"\uF5A4\uF62B"},
    {U"\u0922\u094D\u0922", U"\uF5A5\uF633"},
    {U"\u0926\u094D\u0926", U"\uF45A"},
    {U"\u0915\u094D\u0930", U"\uF3D1"},
    {U"\u0916\u094D\u0930", U"\uF364"},
    {U"\u0917\u094D\u0930", U"\uF365"},
    {U"\u0918\u094D\u0930", U"\uF366"},
    {U"\u091A\u094D\u0930", U"\uF367"},
    {U"\u091C\u094D\u0930", U"\uF368"},
    {U"\u091D\u094D\u0930", U"\uF369"},
    {U"\u091E\u094D\u0930", U"\uF36B"},
    {U"\u091F\u094D\u0930", U"\u091F\uF1B0"},
    {U"\u0920\u094D\u0930", U"\u0920\uF1B0"},
    {U"\u0921\u094D\u0930", U"\u0921\uF1B0"},
    {U"\u0922\u094D\u0930", U"\u0922\uF1B0"},
    {U"\u0923\u094D\u0930", U"\uF36C"},
    {U"\u0924\u094D\u0930", U"\uF36E"},
    {U"\u0925\u094D\u0930", U"\uF36F"},
    {U"\u0926\u094D\u0930", U"\uF370"},
    {U"\u0927\u094D\u0930", U"\uF371"},
    {U"\u0928\u094D\u0930", U"\uF373"},
    {U"\u092A\u094D\u0930", U"\uF374"},
    {U"\u092B\u094D\u0930", U"\uF375"},
    {U"\u092C\u094D\u0930", U"\uF376"},
    {U"\u092D\u094D\u0930", U"\uF377"},
    {U"\u092E\u094D\u0930", U"\uF379"},
    {U"\u092F\u094D\u0930", U"\uF37A"},
    {U"\u0932\u094D\u0930", U"\uF37B"},
    {U"\u0935\u094D\u0930", U"\uF37C"},
    {U"\u0936\u094D\u0930", U"\uF37D"},
    {U"\u0937\u094D\u0930", U"\uF37E"},
    {U"\u0938\u094D\u0930", U"\uF37F"},
    {U"\u0939\u094D\u0930", U"\uF380"},
    {U"\u0930\u094D\u0915", U"\u0915\uF005"},
    {U"\u0930\u094D\u0916", U"\u0916\uF306"},
    {U"\u0930\u094D\u0917", U"\u0917\uF306"},
    {U"\u0930\u094D\u0918", U"\u0918\uF306"},
    {U"\u0930\u094D\u0919", U"\u0919\uF003"},
    {U"\u0930\u094D\u091A", U"\u091A\uF306"},
    {U"\u0930\u094D\u091B", U"\u091B\uF001"},
    {U"\u0930\u094D\u091C", U"\u091C\uF306"},
    {U"\u0930\u094D\u091D", U"\u091D\uF306"},
    {U"\u0930\u094D\u091E", U"\u091E\uF306"},
    {U"\u0930\u094D\u091F", U"\u091F\uF001"},
    {U"\u0930\u094D\u0920", U"\u0920\uF001"},
    {U"\u0930\u094D\u0921", U"\u0921\uF001"},
    {U"\u0930\u094D\u0922", U"\u0922\uF001"},
    {U"\u0930\u094D\u0923", U"\u0923\uF306"},
    {U"\u0930\u094D\u0924", U"\u0924\uF306"},
    {U"\u0930\u094D\u0925", U"\u0925\uF306"},
    {U"\u0930\u094D\u0926", U"\u0926\uF000"},
    {U"\u0930\u094D\u0927", U"\u0927\uF306"},
    {U"\u0930\u094D\u0928", U"\u0928\uF306"},
    {U"\u0930\u094D\u0929", U"\u0929\uF306"},
    {U"\u0930\u094D\u092A", U"\u092A\uF306"},
    {U"\u0930\u094D\u092B\u093C", U"\u095E\uF306"},
    {U"\u0930\u094D\u092C", U"\u092C\uF306"},
    {U"\u0930\u094D\u092D", U"\u092D\uF306"},
    {U"\u0930\u094D\u092E", U"\u092E\uF306"},
    {U"\u0930\u094D\u092F", U"\u092F\uF306"},
    {U"\u0930\u094D\u0930", U"\u0930\uF000"},
    {U"\u0930\u094D\u0931", U"\u0931\uF000"},
    {U"\u0930\u094D\u0932", U"\u0932\uF002"},
    {U"\u0930\u094D\u0933", U"\u0933\uF002"},
    {U"\u0930\u094D\u0934", U"\u0934\uF002"},
    {U"\u0930\u094D\u0935", U"\u0935\uF306"},
    {U"\u0930\u094D\u0936", U"\u0936\uF306"},
    {U"\u0930\u094D\u0937", U"\u0937\uF306"},
    {U"\u0930\u094D\u0938", U"\u0938\uF306"},
    {U"\u0930\u094D\u0939", U"\u0939\uF306"},
    {U"\u0915\u094D\u0937", U"\uF337"},
    {U"\u091C\u094D\u091E", U"\uF339"},
    {U"\u0924\u094D\u0928", U"\uF4F5"},
    {U"\u0926\u094D\u0927", U"\uF46A"},
    {U"\u0926\u094D\u092D", U"\uF01A"},
    {U"\u0926\u094D\u092E", U"\uF3E3"},
    {U"\u0926\u094D\u092F", U"\uF3E4"},
    {U"\u0926\u094D\u0935", U"\uF493"},
    {U"\u091F\u094D\u0920", U"\uF5A2\uF625"},
    {U"\u0938\u094D\u0924", U"\uF35B\u0924"},
    {U"\u0915\u094D", U"\uF33A"},
    {U"\u0916\u094D", U"\uF33B"},
    {U"\u0917\u094D", U"\uF33C"},
    {U"\u0918\u094D", U"\uF33D"},
    {U"\u091A\u094D", U"\uF33E"},
    {U"\u091B\u094D", U"\uF334"},
    {U"\u091C\u094D", U"\uF33F"},
    {U"\u091D\u094D", U"\uF340"},
    {U"\u091E\u094D", U"\uF343"},
    {U"\u0923\u094D", U"\uF344"},
    {U"\u0924\u094D", U"\uF346"},
    {U"\u0925\u094D", U"\uF347"},
    {U"\u0927\u094D", U"\uF348"},
    {U"\u0928\u094D", U"\uF34A"},
    {U"\u092A\u094D", U"\uF34B"},
    {U"\u092B\u094D", U"\uF34C"},
    {U"\u092C\u094D", U"\uF34D"},
    {U"\u092D\u094D", U"\uF34E"},
    {U"\u092E\u094D", U"\uF350"},
    {U"\u092F\u094D", U"\uF351"},
    {U"\u0931\u094D", U"\uF352"},
    {U"\u0932\u094D", U"\uF353"},
    {U"\u0933\u094D", U"\uF355"},
    {U"\u0935\u094D", U"\uF356"},
    {U"\u0936\u094D", U"\uF357"},
    {U"\u0937\u094D", U"\uF35A"},
    {U"\u0938\u094D", U"\uF35B"},
    {U"\u0939\u094D", U"\uF35C"},
    {U"\u0915\u0948\u0902", U"\u0915\u0948\uF01B"},
    {U"\u0932\u0902", U"\u0932\uF01B"},
    {U"\u0922\u093C", U"\u095D"},
    {U"\u0915\u0941", U"\u0915\uF018"},
    {U"\u0915\u0942", U"\u0915\uF019"},
    {U"\u0930\u0942", U"\uF555"},
    {U"\u0939\u0941", U"\uF564"},
    {U"\u0939\u0942", U"\uF565"},
    {U"\u0915\u0947", U"\u0915\uF00D"},
    {U"\u091F\u0947", U"\u091F\uF008"},
    {U"\u091F\uF1B0\u0947", U"\u091F\uF1B0\uF008"},
    {U"\u0930\u0947", U"\u0930\uF008"},
    {U"\u0932\u0947", U"\u0932\uF00A"},
    {U"\u0933\u0947", U"\u0933\uF00A"},
    {U"\uF375\u0947", U"\uF375\uF00D"},
    {U"\u0915\u0948", U"\u0915\uF015"},
    {U"\uF33A\u0932\u093F", U"\uF31E\uF33A\u0932"},
    {U"\uF35B\u091F\u093F", U"\uF31E\uF35B\u091F"},
    {U"\uF353\u0915\u093F", U"\uF31E\uF353\u0915"},
    {U"\u0915\u093F", U"\uF311\u0915"},
    {U"\u0916\u093F", U"\uF31E\u0916"},
    {U"\u0917\u093F", U"\uF30C\u0917"},
    {U"\u091A\u093F", U"\uF314\u091A"},
    {U"\u091C\u093F", U"\uF31E\u091C"},
    {U"\u091F\u093F", U"\uF310\u091F"},
    {U"\u0920\u093F", U"\uF30F\u0920"},
    {U"\u0921\u093F", U"\uF30F\u0921"},
    {U"\u0924\u093F", U"\uF312\u0924"},
    {U"\u0926\u093F", U"\uF30F\u0926"},
    {U"\u0927\u093F", U"\uF312\u0927"},
    {U"\u0928\u093F", U"\uF312\u0928"},
    {U"\u092B\u093F", U"\uF311\u092B"},
    {U"\u092C\u093F", U"\uF311\u092C"},
    {U"\u092D\u093F", U"\uF314\u092D"},
    {U"\u092E\u093F", U"\uF314\u092E"},
    {U"\u0930\u093F", U"\uF30D\u0930"},
    {U"\u0932\u093F", U"\uF314\u0932"},
    {U"\u0935\u093F", U"\uF311\u0935"},
    {U"\u0936\u093F", U"\uF317\u0936"},
    {U"\u0938\u093F", U"\uF319\u0938"},
    {U"\u0939\u093F", U"\uF311\u0939"},
    {U"\uF337\u093F", U"\uF319\uF337"},
    {U"\uF376\u093F", U"\uF311\uF376"},
    {U"\u0940\u0901", U"\u0940\uF300"},
    {U"\u0915\u0940", U"\u0915\uF32A"},
    {U"\u091F\u0940", U"\u091F\uF323"},
    {U"\u092B\u0940", U"\u092B\uF32A"},
    {U"\u0930\u0940", U"\u0930\uF322"},
    {U"\u0932\u0940", U"\u0932\uF325"},
    {U"\uF363\u0940", U"\uF363\uF32A"},
};
// A row added or lost stops the build here until the number is changed with it. Before changing
// it, check where the new row stands among those that share its characters.
static_assert(std::size(gsub) == 160);

// Unicode stores this sign after its consonant, though it is drawn to the left of it.
constexpr char32_t vowelSignI = U'\u093F';
// The table writes it too, for instance when U+0930 U+094D U+0916 becomes U+0916 U+F306.
constexpr char32_t aboveConsonants = U'\uF306'; // one of the glyphs that a font with this repertoire has

// Changes the text in place, from left to right, and may shorten it: U+0926 U+094D U+0926 shrinks
// to the single U+F45A. Source must not be empty, since an empty one is found everywhere and the
// loop would not end.
void Replace(std::u32string& text, GSUB const& rule) {
    // The search goes on behind what was just written, so a row never works on its own output;
    // only the rows after it see that.
    for (auto place = text.find(rule.Source); place != text.npos;
         place = text.find(rule.Source, place + rule.Dest.size()))
        text.replace(place, rule.Source.size(), rule.Dest);
}

// Takes care of the signs that no row has consumed. There is no row for U+092A U+093F, for
// example, so this turns the pair into U+093F U+092A.
void MoveVowelSigns(std::u32string& text) {
    // Starts at 1 because a sign at the very beginning has nothing to change places with; one
    // behind a space stays for the same reason. After a swap the sign lies behind the loop, at i -
    // 1, so it moves by one place only and is not carried further left.
    for (std::size_t i = 1; i < text.size(); ++i)
        if (text[i] == vowelSignI && text[i - 1] != U' ') std::swap(text[i], text[i - 1]);
}
}

// Meant for text that has not been corrected yet. A second pass would move signs again: U+0905
// U+092A U+093F becomes U+0905 U+093F U+092A, and from that U+093F U+0905 U+092A.
std::string HindiCorrector::Correct(std::string_view text) {
    // One element per code point, so that places and lengths count characters and not bytes.
    std::u32string characters = Utf8::Decode(text);
    // Rows build on each other. U+0915 U+094D U+0932 U+093F first becomes U+F33A U+0932 U+093F,
    // and a later row makes U+F31E U+F33A U+0932 of it, with the sign before the whole cluster.
    // That row in turn has to precede the one for U+0932 U+093F, which would put the sign in the
    // middle.
    for (GSUB const& rule : gsub) Replace(characters, rule);
    // Has to come last: the rows expect the sign behind its consonant and would no longer match if
    // it had moved.
    MoveVowelSigns(characters);
    return Utf8::Encode(characters);
}

std::string HindiCorrector::ForDisplay(std::string const& text) {
    // This one glyph answers for the whole table. A font that has it is taken to have the other
    // private code points as well.
    bool const needed = Font::Named("Open Sans").For(aboveConsonants).Has(aboveConsonants);
    // Private code points have no standard shape, so a font without these glyphs gets the text
    // untouched.
    return needed ? Correct(text) : text;
}
