// Every text of the game exists in every language, and shows what belongs into it.
#include "app/refdata/RefDataConfig.h"
#include "core/Failures.h"
#include "core/texts/EnumNames.h"
#include "core/texts/IValueGetter.h"
#include "core/texts/NumberAbbreviations.h"
#include "core/time/TimeTools.h"
#include "data/settings/SettingsStore.h"
#include "engine/assets/Registered.h"
#include "engine/assets/Template.h"
#include "engine/objects/Scene.h"
#include "engine/services/SafeFile.h"
#include "engine/text/Font.h"
#include "engine/text/Text.h"
#include "match/questions/SubjectNames.h"
#include "rewards/ItemNames.h"
#include "services/language/HindiCorrector.h"
#include "services/language/SupportedLanguages.h"
#include "tools/SpokenLanguage.h"
#include "ui/texts/LocalizedText.h"

#include <gmock/gmock.h>
#include <regex>

using testing::IsEmpty;

namespace {

// A placeholder is an index, then an optional width after a comma and an optional format after a
// colon. A positive width aligns to the right and a negative one to the left, counted in
// characters and not in bytes: né at width 4 gets two blanks. A width of 1 cuts nothing off.
TEST(Translations, FillTheirPlaceholders) {
    struct Case {
        char const* text;
        FormatValues values;
        char const* shown;
    };
    // The n formats group thousands and the f formats do not; the digit behind them sets the
    // decimals, so 123456.78 as n1 is rounded to 123,456.8. Doubled braces become single ones.
    // Whatever cannot be filled stays as written: an index without a value, a name, a lone brace,
    // an absurd width.
    for (auto const& [text, values, shown] : {
             Case{"{0} of {1}", {3, 15}, "3 of 15"},
             Case{"{1} {0} {1}", {"a", "б"}, "б a б"},
             Case{"{0,4}|{0,-4}|{0,1}", {"né"}, "  né|né  |né"},
             Case{"{0:n0} {0:N2} {0:f1}", {-1234567}, "-1,234,567 -1,234,567.00 -1234567.0"},
             Case{"{0:n0} {1:n0} {2:n1}", {999, 1000, 123456.78}, "999 1,000 123,456.8"},
             Case{"{0:d2}:{1:00} {2:0.0} {2}", {7, 5, 2.5f}, "07:05 2.5 2.5"},
             Case{"{0} {1}", {0.1f, std::numeric_limits<std::int64_t>::max()}, "0.1 9223372036854775807"},
             Case{"{{{0}}} }}", {1}, "{1} }"},
             Case{"{0} {1} {x} {", {"only"}, "only {1} {x} {"},
             Case{"{0,999999999} {-1} {0:f999}", {1}, "{0,999999999} {-1} 1.000000000000000"},
         })
        EXPECT_EQ(Format(text, values), shown) << text;
}

TEST(Translations, AMissingOneIsSeenAndNoted) {
    EXPECT_THROW(TranslationStore::GetText("ok"), InvalidOperation) << "not loaded";
    SpokenLanguage const english("en");
    EXPECT_EQ(TranslationStore::GetText("no.such_text"), "#N/A");
    // An unknown key gives a fixed mark from GetText, the key itself from Format, and the caller's
    // own words from Get. The last is not noted as missing, since a substitute was offered, and a
    // key asked for twice is listed once.
    EXPECT_EQ(TranslationStore::Format("no.such_text"), "no.such_text");
    EXPECT_EQ(TranslationStore::Get("may_be_missing", "Something")->ToString(), "Something");
    EXPECT_THAT(TranslationStore::MissingKeys(), testing::ElementsAre("no.such_text"));
    // The missing key was asked for on purpose, so it is cleared before it can count against this
    // test.
    TranslationStore::ForgetMissingKeys();
}

// Whatever the game asks for and lacks fails any test. These ask for what no test may come by: keys written in the
// sources, and those made of enumerations and numbers.
TEST(Translations, ExistForAllThatTheSourcesName) {
    SpokenLanguage const english("en");
    // Captures a literal first argument only if a comma or a closing parenthesis follows, so a key
    // continued with + is passed over here. The raw string needs its own delimiter because the
    // pattern itself contains a parenthesis followed by a quote.
    std::regex const asked(R"~((?:Language::Translate|TranslationStore::\w+)\(\s*"([^"]+)"\s*[,)])~");
    // The path is relative: the test has to run in the directory that holds src, or the iterator
    // throws.
    for (auto const& entry : std::filesystem::recursive_directory_iterator("src")) {
        if (entry.path().extension() != ".cpp") continue;
        std::string const source = SafeFile::Read(entry.path()).value();
        // The matches point into source and the iterator refers to asked, so both must be named
        // objects that outlive this loop.
        for (std::sregex_iterator found(source.begin(), source.end(), asked); found != std::sregex_iterator(); ++found)
            EXPECT_TRUE(TranslationStore::Contains((*found)[1].str())) << (*found)[1] << " in " << entry.path();
    }
}

TEST(Translations, ExistForAllThatTheCodePutsTogether) {
    SpokenLanguage const english("en");
    // The results are dropped here and below, because asking is the check: a key that is lacking
    // gets noted by the store.
    for (int month = 1; month <= 12; ++month) TimeTools::GetMonthName(DateTime(2027, month, 1));
    TextFormatter::GetNumberAbbreviationsTable();
    for (auto const& [rarity, name] : Names<Model::Item::Rarities>::entries) EnumExtensions::DisplayString(rarity);
    for (auto const& [type, name] : Names<Model::Item::Types>::entries) EnumExtensions::DisplayStringPlural(type);
    for (auto const& [subject, name] : Names<Model::Question::SubjectType>::entries)
        EnumExtensions::DisplayString(subject);
    for (int message = 1; message <= 3; ++message)
        TranslationStore::GetText("mailbox.admin_message_custom_" + NumberText(message));
    SettingsStore::Load();
    // The settings say how many texts each screen has, counted from 0; raising a count without
    // adding the text fails here.
    for (std::string const screen : {"splash", "loader"})
        for (int i = 0; i < SettingsStore::GetInt(screen + ".progress_bar_text_count"); ++i)
            TranslationStore::GetText(screen + ".progress_bar_text_" + NumberText(i));
}

// Returns each stretch from an opening brace to the next closing one, format included, so {0:n0}
// differs from {0}. Sorting lets a language put {1} before {0}, while repeats are kept and must
// match in number.
std::vector<std::string> Placeholders(std::string const& text) {
    std::vector<std::string> found;
    for (auto brace = text.find('{'); brace != text.npos; brace = text.find('{', brace + 1))
        found.push_back(text.substr(brace, text.find('}', brace) - brace + 1));
    std::sort(found.begin(), found.end());
    return found;
}

TEST(Translations, SayTheSameInEveryLanguage) {
    std::map<std::string, std::vector<std::string>> english;
    for (auto const language : Services::Language::SupportedLanguages::AllKeys) {
        // Braces are needed: with parentheses this line would declare a function and load no
        // language.
        SpokenLanguage const spoken{std::string(language)};
        EXPECT_TRUE(english.empty() || TranslationStore::Count() == static_cast<int>(english.size())) << language;
        for (auto const& text : TranslationStore::All()) {
            EXPECT_THAT(text->En, testing::Not(IsEmpty())) << text->Reference << " in " << language;
            // Inserts only if the reference is new, so the placeholders of the first language stay
            // the measure for the later ones.
            auto const& first = english.try_emplace(text->Reference, Placeholders(text->En)).first->second;
            EXPECT_EQ(Placeholders(text->En), first) << text->Reference << " in " << language;
        }
    }
}

TEST(HindiCorrector, OrdersGlyphsForFontsWithoutRules) {
    struct Case {
        std::u32string_view text, corrected;
    };
    // The vowel sign U+093F is stored after its consonant but drawn to the left of it, so U+0923
    // U+093F comes out swapped. Behind a blank it has no letter to pass and stays. Letters joined
    // by U+094D become single private code points, which is why four characters shrink to two.
    for (auto const& [text, corrected] : {
             Case{U"", U""},
             Case{U"Two  blanks, क", U"Two  blanks, क"},
             Case{U"\u0915\u094D\u0937\u093F", U"\uF319\uF337"},
             Case{U"\u092B\u094D\u0930\u0947", U"\uF375\uF00D"},
             Case{U"\u0923 \u093F\u0923", U"\u0923 \u093F\u0923"},
             Case{U"\u0923\u093F", U"\u093F\u0923"},
             Case{U"\u0905\u093F\u093F", U"\u093F\u093F\u0905"},
         })
        EXPECT_EQ(HindiCorrector::Correct(Utf8::Encode(text)), Utf8::Encode(corrected));
    // Our font has rules of its own.
    EXPECT_FALSE(Font::Named("Open Sans").For(U'\uF306').Has(U'\uF306'));
    // The font lacks such private code points, so ForDisplay hands the text back uncorrected.
    EXPECT_EQ(HindiCorrector::ForDisplay("हिन्दी"), "हिन्दी");
}

struct Three : IValueGetter {
    std::string GetValue() const override { return "3"; }
};

std::string const& Shown(SceneObject& object) { return object.Get<Text>()->Content(); }

TEST(LocalizedText, FollowsItsKeyAndValues) {
    SpokenLanguage const russian("ru");
    SceneObject& label = Template::Parse("label", R"(<object><Text/>
        <LocalizedText translationKey="lobby.goals" casing="Uppercase"/></object>)")
                             ->Instantiate();
    LocalizedText& text = *label.Get<LocalizedText>();
    text.UpdateText();
    EXPECT_EQ(Shown(label), "ЦЕЛИ");

    // SetValues only stores the numbers. SetTranslationKey redraws the text, and then uses the
    // stored values and the casing together.
    text.SetValues(FormatValues{6, 15});
    EXPECT_EQ(Shown(label), "ЦЕЛИ") << "until it is told";
    text.SetTranslationKey("question.number_of");
    EXPECT_EQ(Shown(label), "ВОПРОС 6 ИЗ 15");
}

TEST(LocalizedText, AsksForItsValuesWhenItStarts) {
    SpokenLanguage const english("en");
    SceneObject& label = Template::Parse("label", R"(<object><Text/>
        <LocalizedText translationKey="num_left" values="#count"/><object name="count"><Three/></object></object>)")
                             ->Instantiate();
    // Start follows #count to the child object of that name and takes the 3 from its IValueGetter.
    label.Get<LocalizedText>()->Start();
    EXPECT_EQ(Shown(label), "3 left");
}

TEST(Templates, PutValuesIntoTexts) {
    SpokenLanguage const german("de");
    EXPECT_EQ(Shown(Template::Parse("a", R"(<object><Text text="@lobby.shop"/></object>)")->Instantiate()), "Shop");
    // The first word after the @ is the key; the words behind it fill {0} and {1} in order.
    EXPECT_EQ(Shown(Template::Parse("b", R"(<object><Text text="@question.number_of 6 15"/></object>)")->Instantiate()),
              "Frage 6 von 15");
}

}

// Stands outside the unnamed namespace, since a template can be specialised only in a namespace
// that encloses it, and before the instantiation below that relies on it.
template <> struct Describe<Three> {
    static constexpr std::string_view name = "Three";
    static constexpr FieldList<> fields{};
};
template struct Registered<Three>;
