/*
 * Pins down how the text of a setting becomes a number, a date or a switch, and how long a change
 * at run time lasts. The fixture ships rows made from pairs of key and value, so a test sees just
 * the settings it names. The last test turns to the real game: it loads the shipped settings,
 * searches the source code for keys asked for by name, and reads each one as the type that the
 * code wants. Its paths are relative, so it has to run from the root of the project.
 */
#include "data/settings/SettingsStore.h"

#include "core/Failures.h"
#include "data/refdata/Bakery.h"
#include "data/settings/ABTests.h"

namespace {

struct SettingsStoreTest : testing::Test {
    BakeryGame game;

    // Call this once in a test: a second start of the same build copies no shipped depots, so new
    // rows would not arrive. Values are Json and not text, so that a setting can also be null.
    void Load(std::vector<std::pair<std::string, Json>> const& settings) {
        auto rows = Json::Array();
        for (auto const& [key, value] : settings) rows.Add(Json::Object().Set("reference", key).Set("value", value));
        game.Ship(Json::Object().Set("settings", rows).Write());
        game.Start();
        SettingsStore::Load(true);
    }
};

TEST_F(SettingsStoreTest, ReadsNumbersAsPeopleWriteThem) {
    Load({{"1", "1"},
          {"true", "true"},
          {"empty", ""},
          {"nothing", nullptr},
          {"blanks", " 42 "},
          {"minus", "-7"},
          {"plus", "+7"},
          {"half", "0.5"},
          {"power", "1e3"},
          {"groups", "1,000.5"},
          {"comma", "0,5"},
          {"large", "2147483648"},
          {"nan", "nan"},
          {"inf", "inf"},
          {"word", "many"}});

    // Only `1` is true. Other texts, even `true` and `+7`, give false and do not throw.
    EXPECT_TRUE(SettingsStore::GetBool("1"));
    for (auto key : {"true", "empty", "nothing", "plus"}) EXPECT_FALSE(SettingsStore::GetBool(key)) << key;

    // Blanks around a number and a leading sign are fine. Null reads as 0, whereas an empty text
    // is an error.
    for (auto [key, number] :
         std::vector<std::pair<char const*, int>>{{"blanks", 42}, {"minus", -7}, {"plus", 7}, {"nothing", 0}})
        EXPECT_EQ(SettingsStore::GetInt(key), number) << key;
    for (auto key : {"empty", "half", "word", "groups"}) EXPECT_THROW(SettingsStore::GetInt(key), InvalidFormat) << key;
    // One more than the largest int, 2147483647. It is a proper number, hence another exception
    // than for a word.
    EXPECT_THROW(SettingsStore::GetInt("large"), Overflow);

    // A comma separates groups and is dropped wherever it stands: `1,000.5` gives 1000.5, but
    // `0,5` gives 5 and not a half.
    for (auto [key, number] : std::vector<std::pair<char const*, float>>{
             {"half", 0.5f}, {"power", 1000}, {"groups", 1000.5f}, {"comma", 5}, {"nothing", 0}, {"blanks", 42}})
        EXPECT_EQ(SettingsStore::GetFloat(key), number) << key;
    for (auto key : {"empty", "word", "nan", "inf"}) EXPECT_THROW(SettingsStore::GetFloat(key), InvalidFormat) << key;

    EXPECT_EQ(SettingsStore::GetString("nothing"), std::nullopt);
    EXPECT_EQ(SettingsStore::GetString("empty"), "");
}

TEST_F(SettingsStoreTest, ReadsDatesInOneFormOnly) {
    // Three spellings of one moment: 14:00 at +02:00 is 12:00 UTC, and a time without a zone is
    // taken as UTC. The milliseconds are required, so `short` throws, while an empty text gives
    // the default date.
    Load({{"utc", "2021-03-01T12:00:00.000Z"},
          {"zone", "2021-03-01T14:00:00.000+02:00"},
          {"bare", "2021-03-01T12:00:00.000"},
          {"short", "2021-03-01T12:00:00Z"},
          {"empty", ""}});
    for (auto key : {"utc", "zone", "bare"}) {
        EXPECT_EQ(SettingsStore::GetDateTime(key), DateTime::Utc(2021, 3, 1, 12)) << key;
        EXPECT_EQ(SettingsStore::GetDateTime(key).Kind(), DateTimeKind::Utc) << key;
    }
    EXPECT_THROW(SettingsStore::GetDateTime("short"), InvalidFormat);
    EXPECT_EQ(SettingsStore::GetDateTime("empty"), DateTime());
}

TEST_F(SettingsStoreTest, ChangesHoldUntilTheNextLoad) {
    Load({{"ab_test.vip", "0"}, {"ab_test.lto.more", "1"}, {"ab_test_non_boolean.daily_calendar", "0"}});
    EXPECT_TRUE(ABTests::IsInactive(ABTests::VIP));
    // A test's name runs from the prefix to the next dot, so `ab_test.lto.more` counts as `lto`.
    // The non-boolean key has another prefix and is left out.
    EXPECT_THAT(ABTests::AllTestNames(), testing::ElementsAre("vip", "lto"));

    ABTests::SetActive("vip", true);
    ABTestsNonBoolean::SetState(ABTestsNonBoolean::DAILY_CALENDAR, ABTestsNonBoolean::DAILY_CALENDAR_STATE_GENEROUS);
    EXPECT_TRUE(ABTests::IsActive("vip"));
    EXPECT_EQ(ABTestsNonBoolean::GetState("daily_calendar"), 2);
    // SetActive writes the text `1` into the loaded row itself. The depot is not touched, so the
    // forced load below brings back the `0`.
    EXPECT_EQ(SettingsStore::All()[0]->Value, "1");

    SettingsStore::Load(true);
    EXPECT_FALSE(ABTests::IsActive("vip"));

    // Setting a value changes an existing row and does not add one.
    EXPECT_THROW(SettingsStore::SetBool("missing", true), KeyNotFound);
    try {
        ABTests::IsActive("missing");
        FAIL() << "there is no such setting";
    } catch (KeyNotFound const& error) {
        EXPECT_THAT(error.what(), testing::HasSubstr("ab_test.missing"));
    }
}

using Names = std::map<std::string, std::string, std::less<>>;

// The keys behind the constants of a header: `ANSWER_TIME = "answer_time"`.
Names Constants(std::string const& header) {
    Names keys;
    // Goes word by word and remembers the one before. At `=` the next word is taken if it begins
    // with a quote, and cut at its closing quote, which drops the semicolon. The equals sign needs
    // blanks on both sides.
    std::istringstream words(header);
    for (std::string name, word; words >> word; name = word)
        if (word == "=" && words >> word && word.starts_with('"')) keys[name] = word.substr(1, word.find('"', 1) - 1);
    return keys;
}

// What the code asks for by name: pairs like {"Int", "pvp.tie_score"} for
// `SettingsStore::GetInt(Model::Settings::PVP_TIE_SCORE)`.
std::vector<std::pair<std::string, std::string>> Asked(std::string const& code, std::string const& question,
                                                       Names const& constants) {
    std::vector<std::pair<std::string, std::string>> asked;
    for (auto at = code.find(question); at != code.npos; at = code.find(question, at)) {
        // Moves behind the match, so the next search finds a later one. What stands between here
        // and the bracket is the kind: `Int` in `GetInt(`.
        at += question.size();
        auto const open = code.find('(', at);
        auto const close = code.find(')', at);
        // A closing bracket comes first, so the function is only named here and not called.
        if (open > close) continue;
        auto const argument = code.substr(open + 1, close - open - 1);
        // Cuts off the scopes: `Model::Settings::PVP_TIE_SCORE` becomes `PVP_TIE_SCORE`. Without a
        // colon the whole argument is looked up. An argument that is neither a known constant nor
        // a plain literal, such as a variable or a joined text, is skipped.
        auto const constant = constants.find(argument.substr(argument.rfind(':') + 1));
        if (constant != constants.end())
            asked.emplace_back(code.substr(at, open - at), constant->second);
        else if (argument.starts_with('"') && argument.find('+') == argument.npos)
            asked.emplace_back(code.substr(at, open - at), argument.substr(1, argument.size() - 2));
    }
    return asked;
}

TEST_F(SettingsStoreTest, TheGameHasEverySettingItAsksFor) {
    auto const rows = Json::Parse(game.Read("assets/refdata/settings.json"));
    std::vector<std::pair<std::string, Json>> settings;
    for (auto const& row : rows.Items()) settings.emplace_back(row["reference"].AsText(), row["value"]);
    Load(settings);

    auto const names = Constants(game.Read("src/data/settings/Settings.h"));
    auto const tests = Constants(game.Read("src/data/settings/ABTests.h"));
    // `name` is let through, because Constants picks up whatever is set to a quoted word, not just
    // the keys of settings.
    for (auto const& [name, key] : names)
        EXPECT_TRUE(name == "name" || SettingsStore::Contains(key)) << key << " has no row";

    for (auto const& file : std::filesystem::recursive_directory_iterator("src")) {
        if (file.path().extension() != ".cpp" && file.path().extension() != ".h") continue;
        auto const code = game.Read(file.path());
        // Reading with the getter that the code uses checks the value along with the key: a word
        // behind GetInt would throw.
        for (auto const& [kind, key] : Asked(code, "SettingsStore::Get", names))
            EXPECT_NO_THROW({
                if (kind == "Bool") SettingsStore::GetBool(key);
                if (kind == "Int") SettingsStore::GetInt(key);
                if (kind == "Float") SettingsStore::GetFloat(key);
                if (kind == "String") SettingsStore::GetString(key);
                if (kind == "DateTime") SettingsStore::GetDateTime(key);
            }) << file.path()
               << " asks for " << key;
        // IsActive serves for both questions, as it throws when the test has no setting and its
        // answer does not matter here.
        for (auto const& [kind, test] : Asked(code, "ABTests::Is", tests))
            EXPECT_NO_THROW(ABTests::IsActive(test)) << file.path() << " asks for " << test;
    }
}

}
