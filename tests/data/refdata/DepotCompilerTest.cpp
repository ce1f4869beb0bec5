#include "Bakery.h"

using namespace Com::Tarv::RefData;

namespace {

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
        DepotCompiler compiler({&CakeStore::Store(), &GreetingStore::Store()});
        compiler.Compile(BakeryGame::Rows(rows));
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
    auto const rows = ReadSourceRows(folder.Path());
    EXPECT_EQ(rows.at("cake").size(), 1u);
    EXPECT_EQ(rows.at("greeting").size(), 2u);

    BakeryGame::Write(folder / "cake.json", "[\n{\"reference\" \"plum\"}]");
    try {
        ReadSourceRows(folder.Path());
        FAIL() << "the file is damaged";
    } catch (std::exception const& error) {
        EXPECT_THAT(error.what(), testing::HasSubstr("cake.json"));
    }
}

}
