/*
 * Checks that JSON text survives the way into a Json value and back, and that records do so by
 * their field descriptions. The first tests use Json::Parse, Write and JsonWriter alone; later
 * ones put FromJson and ToJson on top. The specializations that describe Chest, Prize and Entity
 * stand between the two unnamed namespaces, because a template is specialized in a namespace that
 * encloses it, and before the first FromJson<Chest>, which needs them.
 */
#include "engine/values/JsonRecords.h"

namespace {

TEST(Json, WritesBackWhatItRead) {
    // A repeated key keeps its first place and takes the last value: a=1, b=2, a=3 is written as
    // a=3, b=2. Whole numbers stay exact within a signed 64-bit integer; one above its maximum
    // becomes a floating number and shows it by ".0", as 3.0 does beside 3.
    std::pair<char const*, char const*> const cases[]{
        {R"({"b":1,"a":[true,null,"x"],"c":{}})", R"({"b":1,"a":[true,null,"x"],"c":{}})"},
        {R"({"a":1,"b":2,"a":3})", R"({"a":3,"b":2})"},
        {"9223372036854775807", "9223372036854775807"},
        {"-9223372036854775808", "-9223372036854775808"},
        {"9223372036854775808", "9223372036854775808.0"},
        {"[0.1, 3.0, 3, 1e300, -2.5E-7]", "[0.1,3.0,3,1e+300,-2.5e-07]"},
        {R"("\u00e9\n\"\\ 😀")", R"("é\n\"\\ 😀")"},
        {"  []  ", "[]"},
        {"null", "null"},
    };
    for (auto const& [text, expected] : cases) EXPECT_EQ(Json::Parse(text).Write(), expected);
}

TEST(Json, StylesForPeopleAndForOldServers) {
    auto json =
        Json::Object().Set("name", "Zoë 😀\x7f").Set("list", Json::Array().Add(1).Add(2)).Set("none", Json::Array());
    // The emoji lies above U+FFFF, so in Ascii style it takes a surrogate pair, two escapes for
    // one character.
    EXPECT_EQ(json.Write(JsonStyle::Ascii), R"({"name":"Zo\u00eb \ud83d\ude00\u007f","list":[1,2],"none":[]})");
    EXPECT_EQ(json.Write(JsonStyle::Indented),
              "{\n  \"name\": \"Zoë 😀\x7f\",\n  \"list\": [\n    1,\n    2\n  ],\n  \"none\": []\n}");
}

TEST(Json, SaysWhereATextGoesWrong) {
    // The length is given because a plain char pointer would end at the NUL and leave "{}", which
    // is valid.
    EXPECT_THROW(Json::Parse(std::string_view("{}\0]", 4)), JsonError);
    // Lines and columns count from 1, and a new line starts the column again: the x after two
    // spaces and "b": is in column 8. A number too large is reported at its last digit, column 6
    // for [1e999].
    std::tuple<std::string, int, int> const cases[]{
        {"", 1, 1},         {"{\"a\": 1,\n  \"b\": x}", 2, 8},
        {"{} {}", 1, 4},    {"{\"coins\": NaN.0}", 1, 11},
        {"\"\xff\"", 1, 2}, {"[1e999]", 1, 6},
    };
    for (auto const& [text, line, column] : cases) {
        try {
            Json::Parse(text);
            ADD_FAILURE() << text << " was accepted";
        } catch (JsonError const& error) {
            EXPECT_EQ(std::tuple(error.Line(), error.Column()), std::tuple(line, column)) << text << "\n"
                                                                                          << error.what();
        }
    }
    // A parser that went one call deeper for each bracket without a bound would exhaust the stack
    // here, and no catch could stop that.
    EXPECT_THROW(Json::Parse(std::string(1'000'000, '[')), JsonError);
}

TEST(Json, NeverWritesWhatIsNoNumber) {
    std::vector<double> told;
    JsonWriter::OnNotFinite([&](double value) { told.push_back(value); });
    EXPECT_EQ(Json::Array().Add(std::nanf("")).Add(-HUGE_VAL).Write(), "[1.0,1.0]");
    // The handler is set on the class, not on one writer, and refers to the local told, so it must
    // go before told does.
    JsonWriter::OnNotFinite(nullptr);
    EXPECT_EQ(told.size(), 2u);
}

TEST(JsonWriter, MayRepeatAKey) {
    JsonWriter writer;
    // Unlike a parsed object, the writer puts down each key as it comes and replaces nothing.
    writer.BeginObject().Key("id").Value(1).Key("id").Value("two").Key("more").BeginArray().EndArray().EndObject();
    EXPECT_EQ(writer.Text(), R"({"id":1,"id":"two","more":[]})");
}

// The gap tells a value from its position: Epic has to be written as 4, not as 1.
enum class Rarity { Common, Epic = 4 };

struct Prize {
    std::string Item;
    std::int64_t Amount = 1;
    Rarity Rare = Rarity::Common;
};

struct Entity {
    std::string Reference = "none";
};

struct Chest : Entity {
    std::vector<Prize> Prizes;
    std::map<std::string, float> Odds;
    std::map<int, bool> Opened;
    std::optional<std::string> Label;
    std::shared_ptr<Prize const> Bonus;
    int Level = 7;
    Json Extra;
    std::chrono::seconds Wait{};
};

}

template <> struct Names<Rarity> {
    static constexpr std::pair<Rarity, std::string_view> entries[]{{Rarity::Common, "Common"}, {Rarity::Epic, "Epic"}};
};

template <> struct Describe<Prize> {
    static constexpr FieldList fields{Field{"item", &Prize::Item}, Field{"amount", &Prize::Amount},
                                      Field{"rarity", &Prize::Rare}};
};

template <> struct Describe<Entity> { static constexpr FieldList fields{Field{"reference", &Entity::Reference}}; };

// Base puts the fields of Entity before these, and the order here is the order of writing, which
// the test of the whole record compares letter by letter.
template <> struct Describe<Chest> {
    using Base = Entity;
    static constexpr FieldList fields{Field{"prizes", &Chest::Prizes}, Field{"odds", &Chest::Odds},
                                      Field{"opened", &Chest::Opened}, Field{"label", &Chest::Label},
                                      Field{"bonus", &Chest::Bonus},   Field{"level", &Chest::Level},
                                      Field{"extra", &Chest::Extra},   Field{"wait", &Chest::Wait}};
};

template <> struct JsonValue<std::chrono::seconds> {
    static Json Write(std::chrono::seconds wait) { return std::to_string(wait.count()) + "s"; }
    // stoi stops at the first character that is no digit, so "90s" gives 90.
    static std::chrono::seconds Read(Json const& json) { return std::chrono::seconds(std::stoi(json.AsText())); }
};

namespace {

TEST(JsonRecords, ARecordComesBackWhole) {
    std::string const text =
        R"({"reference":"gold","prizes":[{"item":"gem","amount":5000000000,"rarity":4}],"odds":{"gem":0.5},)"
        R"("opened":{"3":true},"label":"","bonus":{"item":"coin","amount":1,"rarity":0},"level":9,"extra":[1],"wait":"90s"})";
    auto chest = FromJson<Chest>(Json::Parse(text));
    EXPECT_EQ(chest.Prizes.at(0).Rare, Rarity::Epic);
    // An empty optional is not equal to "", so this also tells an empty label from a missing one.
    EXPECT_EQ(chest.Label, "");
    EXPECT_EQ(ToJson(chest).Write(), text);
}

TEST(JsonRecords, ReadsWhatIsThere) {
    // An unknown key is passed over, and null counts as absent: Level keeps the 7 of its
    // initializer, as Amount keeps 1 without a key.
    auto chest = FromJson<Chest>(Json::Parse(
        R"({"later":1,"bonus":null,"label":null,"level":null,"prizes":[{"rarity":"Epic"}],"odds":{"a":1}})"));
    EXPECT_EQ(chest.Reference, "none");
    EXPECT_EQ(chest.Level, 7);
    EXPECT_EQ(chest.Prizes.at(0).Rare, Rarity::Epic);
    EXPECT_EQ(chest.Prizes.at(0).Amount, 1);
    EXPECT_FALSE(chest.Label || chest.Bonus);
}

TEST(JsonRecords, AnErrorNamesTheField) {
    // The path leads from the outermost field inwards, with list positions from 0. The first
    // prize, {}, is valid, so the error belongs to prizes[1]. Map keys join the path like fields,
    // and an error at the root has none.
    std::pair<char const*, char const*> const cases[]{
        {R"({"prizes":[{},{"amount":"5"}]})", "prizes[1].amount: An integer was expected, not a text"},
        {R"({"prizes":[{"rarity":"Epik"}]})", "prizes[0].rarity: \"Epik\" is none of the names"},
        {R"({"level":3000000000})", "level: The number 3000000000 is out of range"},
        {R"({"opened":{"x":true}})", "opened.x: A number was expected as the name"},
        {"[]", "An object was expected, not an array"},
    };
    for (auto const& [text, message] : cases) {
        try {
            FromJson<Chest>(Json::Parse(text));
            ADD_FAILURE() << text << " was accepted";
        } catch (JsonError const& error) {
            EXPECT_STREQ(error.what(), message);
        }
    }
}

TEST(FieldNames, FollowTheMember) {
    struct Row {
        int MinLevel, HasSDVariant, Line2, closeButton;
    };
    // Each capital after the first letter gets its own underscore, so SDVariant becomes
    // s_d_variant; a digit gets none. A name that begins with a small letter stays as it is.
    EXPECT_EQ(Member<&Row::MinLevel>.name, "min_level");
    EXPECT_EQ(Member<&Row::HasSDVariant>.name, "has_s_d_variant");
    EXPECT_EQ(Member<&Row::Line2>.name, "line2");
    EXPECT_EQ(Member<&Row::closeButton>.name, "closeButton");
}

}
