/*
 * Follows reference data from the shipped depots through the cache on the device into the stores.
 * `Ship` writes the depots that come with the game, `Start` initializes the service, which copies
 * them if needed, and loading a store reads the cached ones. The tests change the player, the
 * language, the version or the files between these steps and then look at the values and at the
 * log. Stores are reached through static calls and not through the fixture, so a load replaces
 * what the later lines of a test see.
 */
#include "Bakery.h"
#include "core/Failures.h"
#include "engine/services/Log.h"
#include "support/Support.h"

using Com::Tarv::RefData::RefDataService;

namespace {

// Plum carries values for two groups and one that asks for the player's level, stale has no
// `active`, and apple disappears on the platform `oven`. The tests below rely on these
// differences.
constexpr std::string_view firstRows = R"({
  "cake": [
    {"reference": "plum", "name": "plum.name", "price": 3, "active": true, "weight": 0.5, "taste": "Sour",
     "since": "2026-03-01T12:00:00Z", "top": {"name": "cream", "pieces": 2}, "goes_with": ["apple"],
     "layers": [{"name": "dough"}, {"name": "plums", "pieces": 12}],
     "alt_values": [{"trigger": "InAbTestGroup", "args": "prices,cheap", "attribute": "price", "value": 1},
                    {"trigger": "InAbTestGroup", "args": "prices,cheap", "attribute": "top", "value": null},
                    {"trigger": "InAbTestGroup", "args": "prices,dear", "attribute": "top", "value": {"name": "icing"}},
                    {"trigger": "UserLevelGE", "args": "3", "attribute": "price", "value": 99}]},
    {"reference": "stale", "price": 1},
    {"reference": "apple", "price": 2, "active": true,
     "alt_values": [{"trigger": "OnPlatform", "args": "oven", "attribute": "active", "value": false}]}
  ],
  "settings": [{"reference": "oven_heat", "value": "180"}],
  "greeting": [{"reference": "plum.name", "en": "Plum cake", "de": "Pflaumenkuchen", "es": "Tarta de ciruela",
                "hi": "बेर का केक", "ru": "Сливовый пирог"}]
})";

struct RefDataServiceTest : testing::Test {
    BakeryGame game;
    std::vector<std::string> log;
    // Must stay below `log`, which has to exist before the first line can arrive.
    ListenerToken listening = Log::Lines().Add([this](Log::Line const& line) { log.push_back(line.Text); });

    // Ships but does not start, so that a test can first set the player, the language or the
    // version.
    RefDataServiceTest() { game.Ship(firstRows); }
    // The listener holds a pointer to this fixture and would write into a destroyed `log` if it
    // stayed.
    ~RefDataServiceTest() override { Log::Lines().Remove(listening); }

    bool Logged(std::string_view text) const {
        return std::ranges::any_of(log, [&](auto const& line) { return line.find(text) != line.npos; });
    }
};

TEST_F(RefDataServiceTest, ReadsEveryKindOfValue) {
    // Plum's UserLevelGE value needs a level that the player lacks. The service logs this and goes
    // on loading, so tests that load plum expect the complaint.
    Complaints::Expect("FilterCriteriaNotFoundException");
    game.Start();
    game.Service().LoadAll();
    EXPECT_TRUE(game.Service().Loaded());

    auto const plum = CakeStore::Get("plum");
    ASSERT_TRUE(plum);
    EXPECT_EQ(plum->Price, 3);
    EXPECT_EQ(plum->Weight, 0.5f);
    EXPECT_EQ(plum->Taste, Bakery::Tastes::Sour);
    EXPECT_EQ(plum->Since, DateTime::Utc(2026, 3, 1, 12));
    EXPECT_EQ(plum->Top->Pieces, 2);
    EXPECT_EQ(plum->GoesWith, std::vector<std::string>{"apple"});
    ASSERT_EQ(plum->Layers.size(), 2u);
    EXPECT_EQ(plum->Layers[1].Name, "plums");

    // Apple leaves out most columns: a missing date becomes the default one and a missing record
    // stays null.
    auto const apple = CakeStore::Get("apple");
    EXPECT_EQ(apple->Since, DateTime());
    EXPECT_FALSE(apple->Top);
}

TEST_F(RefDataServiceTest, StoresKeepTheOrderOfTheirDepotAndOutliveAReload) {
    Complaints::Expect("FilterCriteriaNotFoundException");
    game.Start();
    // A start brings the depots into place but loads no store.
    EXPECT_THROW(CakeStore::Get("plum"), InvalidOperation);
    CakeStore::Load();

    auto const keys = CakeStore::AllKeys();
    auto const plum = CakeStore::Get("plum");
    EXPECT_THAT(keys, testing::ElementsAre("plum", "apple")) << "the stale cake is not active";
    // Both cakes cost less than 10, so this also shows that Find returns the first match in depot
    // order.
    EXPECT_EQ(CakeStore::Find([](auto const& cake) { return cake.Price < 10; }), plum);
    EXPECT_EQ(CakeStore::All([](auto const& cake) { return cake.Price < 3; }).size(), 1u);
    EXPECT_EQ(CakeStore::IndexOf(*CakeStore::Get("apple")), 1);
    EXPECT_EQ(CakeStore::IndexOf({.Reference = "tart"}), -1);
    EXPECT_EQ(CakeStore::Get("tart"), nullptr);

    // The keys and the cake taken above must stay readable, because callers may hold them across a
    // reload.
    CakeStore::Unload();
    EXPECT_EQ(keys[1], "apple");
    EXPECT_EQ(plum->Price, 3);
    // Caught by hand, since the text has to name the store and EXPECT_THROW looks at the type
    // alone.
    try {
        CakeStore::Count();
        FAIL() << "an unloaded store can't be read";
    } catch (InvalidOperation const& error) {
        EXPECT_STREQ(error.what(), "CakeStore: Tried to access store entries before store was loaded");
    }
}

TEST_F(RefDataServiceTest, PlayersSeeTheirOwnValues) {
    Complaints::Expect("FilterCriteriaNotFoundException");
    game.Player = {{"prices", "cheap"}, {"platform", "phone"}};
    game.Start();
    CakeStore::Load();
    // The group brings the price from 3 to 1. The later value of 99 can't be judged without a
    // level, so it is passed over and the 1 stays.
    EXPECT_EQ(CakeStore::Get("plum")->Price, 1);
    EXPECT_FALSE(CakeStore::Get("plum")->Top);
    EXPECT_TRUE(
        Logged("Apply AltValue failed for model: Cake & attribute: price b/c:\n"
               "Com::Tarv::UserFilters::FilterCriteriaNotFoundException: Filter criteria key 'level' not found."));

    game.Player = {{"prices", "dear"}, {"platform", "oven"}};
    CakeStore::Load();
    EXPECT_EQ(CakeStore::Get("plum")->Price, 1) << "a loaded store loads again only when forced";
    CakeStore::Load(true);
    EXPECT_EQ(CakeStore::Get("plum")->Price, 3);
    EXPECT_EQ(CakeStore::Get("plum")->Top->Name, "icing");
    EXPECT_EQ(CakeStore::Get("plum")->Top->Pieces, 0) << "a nested record is replaced whole";
    // The platform `oven` sets `active` to false, and the row is gone: a player's values are
    // applied before inactive rows are dropped.
    EXPECT_FALSE(CakeStore::Contains("apple")) << "a value may also take a row away";
}

TEST_F(RefDataServiceTest, TextsFollowTheLanguage) {
    game.Start();
    // The language decides and not the region: `en_IN` reads English although there is a Hindi
    // text. A language without a text, or none at all, falls back to English.
    for (auto const& [locale, language, text] : std::vector<std::array<std::string, 3>>{
             {"de_DE", "de", "Pflaumenkuchen"},
             {"hi_IN", "hi", "बेर का केक"},
             {"en_IN", "en", "Plum cake"},
             {"fr_FR", "fr", "Plum cake"},
             {"", "", "Plum cake"},
         }) {
        game.Locale = locale;
        game.Language = language;
        GreetingStore::Load(true);
        // The field is called En whatever the language, and holds the text that was chosen.
        EXPECT_EQ(GreetingStore::Get("plum.name")->En, text) << locale;
    }
}

TEST_F(RefDataServiceTest, ShippedDepotsAreCopiedOnlyWhenTheGameChanged) {
    Complaints::Expect("FilterCriteriaNotFoundException");
    game.Start();
    auto const cache = game.Cache();
    EXPECT_EQ(cache.size(), 8u);
    auto const map = Json::Parse(game.Read(game.OnDevice("rmd5")));
    EXPECT_EQ(map.Members().front().name, "cake-55.0.0");
    EXPECT_EQ(map.Members().back().name, "ru-greeting-55.0.0");

    auto const changed = R"({"cake": [{"reference": "plum", "price": 7, "active": true}]})";
    auto const price = [&] {
        CakeStore::Load(true);
        return CakeStore::Get("plum")->Price;
    };
    // The new price of 7 lies ready from here on, and the version and revision alone decide when
    // it reaches the device.
    game.Ship(changed);
    game.Start();
    EXPECT_EQ(price(), 3) << "the same build copies nothing";
    game.Version = "0.9";
    game.Revision = "older build";
    game.Start();
    EXPECT_EQ(price(), 3) << "an older game copies nothing";
    // The version is back to the first one while the revision stays changed, and that difference
    // is enough to copy.
    game.Version = "1.0";
    game.Start();
    EXPECT_EQ(price(), 7) << "another build of the same version does";

    game.Ship(firstRows);
    // A third part makes the version newer: 1.0.0 counts as later than 1.0. The revision is left
    // alone, so the version alone causes this copy.
    game.Version = "1.0.0";
    game.Start();
    EXPECT_EQ(price(), 3) << "and so does a newer version";

    // The map is still there but the files it names are not, so the same build has to copy them
    // once more.
    std::filesystem::remove_all(game.OnDevice("refds"));
    game.Start();
    EXPECT_EQ(price(), 3);
    EXPECT_TRUE(Logged("expected depot file(s) are missing. current checksums:\n - cake-55.0.0 => "));
}

TEST_F(RefDataServiceTest, HealsADamagedCache) {
    Complaints::Expect("FilterCriteriaNotFoundException");
    Complaints::Expect("the shipped one takes its place");
    Complaints::Expect("Error loading cached checksums");
    game.Start();
    // Each file keeps its name and its first 20 bytes, so nothing is missing and the damage shows
    // only when the content is read.
    for (auto const& [name, content] : game.Cache()) game.Write(game.OnDevice("refds") / name, content.substr(0, 20));
    game.Start();
    game.Service().LoadAll();
    EXPECT_EQ(CakeStore::Get("plum")->Price, 3);

    // From no text at all to a value of the wrong type and a name that leads out of the cache
    // folder. None of them may stop the start or the load.
    for (auto damage : {"", "{", "[]", R"({"cake-55.0.0": 3})", R"({"cake-55.0.0": "../database.sqlite"})"}) {
        game.Write(game.OnDevice("rmd5"), damage);
        game.Start();
        game.Service().LoadAll();
        EXPECT_EQ(CakeStore::Get("plum")->Price, 3) << damage;
    }
}

TEST_F(RefDataServiceTest, AStoredDepotWithOneReferenceTwiceGivesWayToTheShippedOne) {
    Complaints::Expect("the shipped one takes its place");
    game.Ship(R"({"cake": [{"reference": "plum", "active": true}, {"reference": "ZQJX", "active": true}],
                  "settings": [], "greeting": []})");
    game.Start();
    int spoilt = 0;
    // The marker is as long as `plum`, so the lengths stored in the file remain right and the
    // doubled reference is its one flaw. The shipped depot still has the marker, which is how the
    // last line tells the two apart.
    for (auto [name, content] : game.Cache())
        if (auto const place = content.find("ZQJX"); place != content.npos) {
            while (content.find("ZQJX") != content.npos) content.replace(content.find("ZQJX"), 4, "plum");
            game.Write(game.OnDevice("refds") / name, content);
            ++spoilt;
        }
    // Had no file been changed, the check at the end would pass without testing anything.
    ASSERT_EQ(spoilt, 1);
    game.Start();
    game.Service().LoadAll();
    EXPECT_THAT(CakeStore::AllKeys(), testing::ElementsAre("plum", "ZQJX"));
}

TEST_F(RefDataServiceTest, AStoreThatCantLoadStopsTheOthersAndKeepsWhatItHad) {
    Complaints::Expect("FilterCriteriaNotFoundException");
    Complaints::Expect("Couldn't locate all depots");
    game.Start();
    game.Service().LoadAll();
    game.Service().Reload();
    // The shipped settings go, and the map with them, so that the next start has to copy afresh
    // and finds one depot missing.
    std::filesystem::remove(game.Shipped("refdata-settings"));
    std::filesystem::remove(game.OnDevice("rmd5"));
    game.Start();
    EXPECT_TRUE(Logged("Couldn't locate all depots files in Resources; their stores will not be loaded - missing:\n"
                       "- settings-55.0.0"));
    EXPECT_THROW(game.Service().LoadAll(), InvalidOperation);
    EXPECT_FALSE(game.Service().Loaded());
    // Stores load in the order cake, settings, greeting: the cake was done before the failure, and
    // the greeting was not reached.
    EXPECT_TRUE(CakeStore::Loaded());
    EXPECT_FALSE(GreetingStore::Loaded());
}

TEST_F(RefDataServiceTest, NeedsAStartAndRefusesASecondOne) {
    Complaints::Expect("more than once");
    Complaints::Expect("already been initialized");
    Complaints::Expect("unknown model");
    game.Start();
    game.Service().Forget();
    EXPECT_THROW(game.Service().LoadAll(), InvalidOperation);
    EXPECT_THROW(game.Service().DownloadUpdates({}), InvalidOperation);
    game.Version = "new";
    EXPECT_THROW(game.Start(), InvalidFormat) << "the version can't be compared";
    // A failed start leaves the service uninitialized, so the start below can try again without a
    // Forget.
    EXPECT_FALSE(game.Service().Initialized());

    game.Version = "1.0";
    game.Stores = {&CakeStore::Store(), &CakeStore::Store()};
    game.Start();
    EXPECT_TRUE(Logged("RefData: can't register a store for model 'Cake' more than once. ignoring."));
    // The null config does no harm, since an initialized service turns the call away with a log
    // line.
    game.Service().Initialize(nullptr);
    EXPECT_TRUE(Logged("RefDataService has already been initialized."));
    // `game.Stores` names the cake alone, so this model is unknown. That is logged and does not
    // throw.
    GreetingStore::Load();
    EXPECT_TRUE(Logged("Can't load store for unknown model 'Greeting'. Did you register it in your IRefDataConfig?"));
}

}
