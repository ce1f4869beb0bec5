/*
 * Checks the way from JSON rows to compiled depots without starting a game: only the static
 * helpers of BakeryGame are used. One test hands rows straight to a DepotCompiler and looks at the
 * first error it collects. The others write files into a temporary folder and let ReadSourceRows
 * gather them, expand their patterns and build rows from other rows.
 */
#include "Bakery.h"

using namespace Com::Tarv::RefData;

namespace {

// An error reads as a path: file, row, field, and for lists the position counted from 0, so the
// second of two layers is [1]. A row without a reference is called "a row". Expectations that end
// in a colon leave the wording of the cause open.
TEST(DepotCompilerTest, SaysWhereARowIsWrong) {
    for (
        auto const& [rows, error] : std::vector<std::pair<std::string, std::string>>{
            {R"({"cake": [{"reference": "plum", "prize": 3}]})", "cake.json: plum: prize: Cake has no such field"},
            {R"({"cake": [{"reference": "plum", "price": "3"}]})", "cake.json: plum: price: "},
            {R"({"cake": [{"reference": "plum", "price": 3000000000}]})",
             "cake.json: plum: price: The number is too large"},
            {R"({"cake": [{"reference": "plum", "taste": "Bitter"}]})",
             "cake.json: plum: taste: \"Bitter\" is none of the names"},
            {R"({"cake": [{"reference": "plum", "layers": [{}, {"name": 4}]}]})",
             "cake.json: plum: layers: [1]: name: "},
            {R"({"cake": [{"reference": "plum"}, {"reference": "plum"}]})",
             "cake.json: plum: reference: Another row has the same"},
            {R"({"cake": [{"price": 3}]})", "cake.json: a row: reference: Every row needs one"},
            {R"({"cake": [{"reference": "plum", "goes_with": ["plum", "tea"]}]})",
             "cake.json: plum: goes_with: There is no Cake \"tea\""},
            {R"({"cake": [{"reference": "plum", "since": "tomorrow"}]})", "cake.json: plum: since: "},
            {R"({"cake": [{"reference": "plum", "alt_values": [{"trigger": "InShard", "args": "", "attribute": "prize", "value": 1}]}]})",
             "cake.json: plum: alt_values: Cake has no field \"prize\""},
            {R"({"cake": [{"reference": "plum", "alt_values": [{"trigger": "InShart", "args": "", "attribute": "price", "value": 1}]}]})",
             "cake.json: plum: alt_values: trigger: There is no filter \"InShart\""},
            {R"({"cake": [{"reference": "plum", "name": "plum.name"}]})",
             "cake.json: plum: name: There is no Greeting"},
            {R"({"greeting": [{"reference": "hello", "en": "Hello", "de": "Hallo", "es": "Hola", "hi": "नमस्ते"}]})",
             "greeting.json: hello: ru: The text is missing in this language"},
            {R"({"pie": [{"reference": "plum"}]})", "pie.json: plum: There is no model \"pie\""},
        }) {
        // A new compiler for each case keeps the errors of one out of the next. It knows two
        // stores only, which makes "pie" an unknown model.
        DepotCompiler compiler({&CakeStore::Store(), &GreetingStore::Store()});
        compiler.Compile(BakeryGame::Rows(rows));
        // This has to be an ASSERT, because front() on an empty list is undefined.
        ASSERT_FALSE(compiler.Errors().empty()) << error;
        EXPECT_THAT(compiler.Errors().front(), testing::StartsWith(error));
    }
}

TEST(DepotCompilerTest, GathersRowsFromFilesAndFolders) {
    TempFolder folder;
    std::filesystem::create_directories(folder / "greeting");
    BakeryGame::Write(folder / "cake.json", R"([{"reference": "plum"}])");
    BakeryGame::Write(folder / "greeting/shop.json", R"([{"reference": "open"}])");
    BakeryGame::Write(folder / "greeting/street.json", R"([{"reference": "hello"}])");
    // The model is the name of a file or of a folder. The two files in greeting/ add up to one
    // model with two rows.
    auto const rows = ReadSourceRows(folder.Path());
    EXPECT_EQ(rows.at("cake").size(), 1u);
    EXPECT_EQ(rows.at("greeting").size(), 2u);

    // The colon is missing after "reference". The message must name the file, or nobody could find
    // the damage among many.
    BakeryGame::Write(folder / "cake.json", "[\n{\"reference\" \"plum\"}]");
    try {
        ReadSourceRows(folder.Path());
        FAIL() << "the file is damaged";
    } catch (std::exception const& error) {
        EXPECT_THAT(error.what(), testing::HasSubstr("cake.json"));
    }
}

// Objects merge key by key instead of replacing each other. The plum cake gets cm 20 and layers 1
// from "any", then cm 24 from "tart", so 24 and 1. The nut cake changes only layers and ends with
// 20 and 3.
TEST(DepotCompilerTest, RowsFollowPatternsAndOtherRows) {
    TempFolder folder;
    BakeryGame::Write(folder / "cake.json", R"({
        "patterns": {"any": {"reference": "cake_{what}", "size": {"cm": 20, "layers": 1}, "taste": "{what} and {with}"},
                     "tart": {"like": "any", "{with}": "cream", "size": {"cm": 24}}},
        "rows": [{"like": "tart", "{what}": "plum"}, {"like": "any", "{what}": "nut", "{with}": "rum", "size": {"layers": 3}}]})");
    // for_each makes one row per cake, with that cake's placeholders and a {number} that counts
    // from 1. With "of" only cakes directly like "any" count, so there is a gift for nut but none
    // for plum, which is like "tart". That makes 1 + 2 + 1 = 4 rows.
    BakeryGame::Write(folder / "box.json", R"({"rows": [
        {"reference": "empty"},
        {"for_each": "cake", "reference": "box_{what}", "place": "{number}"},
        {"for_each": "cake", "reference": "gift_{what}", "of": {"any": {"price": 7}}}]})");
    auto rows = ReadSourceRows(folder.Path());
    // Comparing the written text also pins the order of rows and of their fields.
    auto const written = [&](char const* model) {
        Json all = Json::Array();
        for (auto const& row : rows[model]) all.Add(row.Values);
        return all.Write();
    };
    EXPECT_EQ(written("cake"), R"([{"reference":"cake_plum","size":{"cm":24,"layers":1},"taste":"plum and cream"},)"
                               R"({"reference":"cake_nut","size":{"cm":20,"layers":3},"taste":"nut and rum"}])");
    EXPECT_EQ(written("box"), R"([{"reference":"empty"},{"reference":"box_plum","place":1},)"
                              R"({"reference":"box_nut","place":2},{"reference":"gift_nut","price":7}])");
    // The boxes are built from cakes, so the cake file must be taken into account even when only
    // boxes are asked for.
    EXPECT_EQ(ReadSourceRows(folder.Path(), "box").at("box").size(), 4u) << "alone, too";

    // The first names a pattern that the file doesn't define, the second leaves a placeholder
    // without a value.
    for (char const* const wrong : {R"({"rows": [{"like": "tart"}]})", R"({"rows": [{"reference": "{what}"}]})"}) {
        BakeryGame::Write(folder / "cake.json", wrong);
        EXPECT_ANY_THROW(ReadSourceRows(folder.Path())) << wrong;
    }
}

}
