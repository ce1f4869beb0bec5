/*
 * Checks how texts are respelled, turned into colours and enumerators, decoded from UTF-8 and
 * looked up in the player's language. Most cases pair an input with its expected text, with
 * accented letters to catch code that works on bytes instead of characters. The one shared state
 * is the supplied language, which the last test sets and clears again.
 */
#include "core/texts/StringExtensions.h"
#include "core/texts/Utf8.h"
#include "core/time/TimeTools.h"
#include "match/questions/SubjectNames.h"
#include "rewards/ItemNames.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace StringExtensions;

// The gap before 4 lets a sum of two values, such as 1 + 4 = 5, be told from a named one.
enum class Rarity { None, Common, Rare = 4 };
// Parsing finds the names of the enumerators in this table.
template <> struct Names<Rarity> {
    static constexpr std::pair<Rarity, std::string_view> entries[]{
        {Rarity::None, "None"}, {Rarity::Common, "Common"}, {Rarity::Rare, "Rare"}};
};

TEST(Texts, AreSpelledInOtherWays) {
    struct {
        // A plain function pointer carries no default arguments, which is why Underscore is
        // wrapped in lambdas below and the others are not.
        std::string (*change)(std::string_view);
        char const *text, *expected;
    } const cases[]{
        {[](std::string_view t) { return Underscore(t); }, "PlayerGoalHelper", "player_goal_helper"},
        {[](std::string_view t) { return Underscore(t); }, "ABTest", "a_b_test"},
        {[](std::string_view t) { return Underscore(t); }, "", ""},
        {[](std::string_view t) { return Underscore(t, false); }, "giftBox", "GIFT_BOX"},
        {Camelize, "gift_box", "GiftBox"},
        {Camelize, "Gift_box", "GiftBox"},
        {Camelize, "GiftBox", "GiftBox"},
        {Camelize, "hello world", "HelloWorld"},
        {Capitalize, "élan of TV's oldest BBC SHOW", "Élan Of Tv's Oldest BBC SHOW"},
        {DecapitalizeFirst, "Émile", "émile"},
        {ShortenFullName, "anna maria berg", "anna M"},
        {ShortenFullName, "anna  berg", "anna"},
        {ShortenFullName, "", ""},
        {DecodeFromBase64, "w4nDoA==", "Éà"},
        {EncodeToBase64, "Éà", "w4nDoA=="},
    };
    // Capitalize leaves words in full capitals alone, but "TV's" has a small letter and becomes
    // "Tv's". In "anna  berg" the second space makes the second word empty, so no initial follows.
    for (auto const& [change, text, expected] : cases) EXPECT_EQ(change(text), expected) << text;
    EXPECT_THROW(DecodeFromBase64("w4n!"), InvalidFormat);
    // The initial is a whole character, here two bytes long.
    EXPECT_EQ(Com::Tarv::Utilities::TextFormatter::FirstNameLastInitial("Ada", "Élan"), "Ada É");
    // Only the last dot counts, and the extension keeps it.
    EXPECT_EQ(Tarv::Core::Extensions::StringExtensions::RemoveFileExtension("a.b.png"), "a.b");
    EXPECT_EQ(Tarv::Core::Extensions::StringExtensions::GetFileExtension("a.b.png"), ".png");
    EXPECT_EQ(Tarv::Core::Extensions::StringExtensions::GetFileExtension("png"), "");
}

TEST(Texts, NameColours) {
    EXPECT_EQ(ToColor("#f00"), (::Color{1, 0, 0, 1}));
    EXPECT_EQ(ToColor("#f000"), (::Color{1, 0, 0, 0}));
    EXPECT_EQ(ToColor("#FF000033"), (::Color{1, 0, 0, 0.2f}));
    EXPECT_EQ(ToColor("Yellow"), (::Color{1, 1, 0, 1}));
    EXPECT_EQ(ToColor("nonsense"), (::Color{0, 0, 0, 0}));

    using Tarv::Core::Extensions::StringExtensions::ColorFromHexString;
    // Alpha comes first here, unlike in ToColor. "3F00" is doubled to 33FF0000, while a wrong
    // length gives clear black and a wrong digit throws.
    EXPECT_EQ(ColorFromHexString("#33FF0000"), (::Color{1, 0, 0, 0.2f}));
    EXPECT_EQ(ColorFromHexString("3F00"), (::Color{1, 0, 0, 0.2f}));
    EXPECT_EQ(ColorFromHexString("#12345"), (::Color{0, 0, 0, 0}));
    EXPECT_THROW(ColorFromHexString("#ggg"), InvalidFormat);
}

TEST(Texts, NameEnumerations) {
    EXPECT_EQ(ParseEnum<Rarity>("rare"), Rarity::Rare);
    EXPECT_EQ(ParseEnum<Rarity>("4"), Rarity::Rare);
    // Listed names are combined bit by bit: 1 | 4 = 5, a value without a name of its own.
    EXPECT_EQ(ParseEnum<Rarity>("Common, Rare"), static_cast<Rarity>(5));
    for (char const* text : {"", "mythic", "Common,mythic", "4.5"}) EXPECT_EQ(ParseEnum<Rarity>(text), Rarity::None);
}

TEST(Texts, BrokenOnesStayReadable) {
    // A broken sequence becomes one replacement mark and the reading goes on at the next byte that
    // can start a character, so the "(" after \xC3 survives. The cut-off \xE2\x82 gives one mark,
    // not two.
    EXPECT_EQ(Utf8::Encode(Utf8::Decode("a\xFF\xC3(\xE2\x82 \xED\xA0\x80z")), "a\uFFFD\uFFFD(\uFFFD \uFFFDz");
    EXPECT_EQ(Utf8::Encode(Utf8::Decode("\xC0\xAF")), "\uFFFD\uFFFD");
    // Counts UTF-16 units: the gift lies outside the basic plane and takes two.
    EXPECT_EQ(Utf8::Length("aé🎁"), 4);
    // Capitals can be longer than the original, as ß becomes SS.
    EXPECT_EQ(Utf8::ToUpper("straße наград"), "STRASSE НАГРАД");
}

TEST(Texts, SpeakThePlayersLanguage) {
    // Holds only while no language is supplied, so a test that supplies one has to take it back.
    EXPECT_EQ(TimeTools::GetMonthName(DateTime(2023, 5, 1)), "#N/A");
    // Echoes the key in brackets, so the checks below show which key was asked for.
    Language::Supply({[](std::string_view key) { return "<" + std::string(key) + ">"; }, {}});
    EXPECT_EQ(TimeTools::GetMonthName(DateTime(2023, 5, 1)), "<month.5>");
    EXPECT_EQ(EnumExtensions::DisplayString(Model::Item::Rarities::Legendary), "<item_rarity.legendary>");
    EXPECT_EQ(EnumExtensions::DisplayStringPlural(Model::Item::Types::PowerUp), "<item_type_plural.powerup>");
    EXPECT_EQ(EnumExtensions::DisplayString(Model::Question::SubjectType::History), "<subject_type.History>");
    // A value without a name falls back to its number.
    EXPECT_EQ(EnumExtensions::DisplayString(Model::Question::SubjectType(99)), "<subject_type.99>");
    Language::Supply({});
}
