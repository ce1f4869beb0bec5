/*
 * Runs the download of new reference data against a real HTTP server in the same process. A test
 * changes rows or groups in `LiveRefData`, whose routes the loopback server answers, and then lets
 * `Update` turn the main loop until the service calls back. Downloaded data waits until a reload
 * takes it into the stores, so the tests look at `NewDataReadyToLoad` first and at prices
 * afterwards. The fixture plays this with the small bakery game and can spoil manifests or break
 * depots; the last test uses the stores and rows that ship.
 */
#include "backend/refdata/LiveRefData.h"

#include "Bakery.h"
#include "app/refdata/RefDataConfig.h"
#include "app/refdata/Stores.h"
#include "backend/Loopback.h"
#include "core/Failures.h"
#include "data/targeting/ABAssignments.h"
#include "engine/services/Log.h"
#include "engine/services/MainThread.h"
#include "events/giftboxes/records/GiftBox.h"
#include "support/Support.h"

using namespace Com::Tarv::RefData;
namespace Trebbit = Com::Tarv::Trebbit;

namespace {

// Plum costs 3, or 1 for players in the group `cheap` of the test `prices`. The empty greeting
// still counts as a model and has depots of its own.
constexpr std::string_view rows = R"({
  "cake": [{"reference": "plum", "price": 3, "active": true,
            "alt_values": [{"trigger": "InAbTestGroup", "args": "prices,cheap", "attribute": "price", "value": 1}]}],
  "settings": [{"reference": "oven_heat", "value": "180"}],
  "greeting": []
})";

// Turns the main loop by hand, because answers and posted callbacks are handled on this thread.
// The condition is asked before each frame and once more at the end, so it must have no side
// effects; if it already holds, no frame runs. After 5000 frames the test fails instead of
// hanging.
void Frames(std::function<bool()> const& until) {
    for (int frame = 0; frame < 5000 && !until(); ++frame) {
        Http::WaitForAnswers();
        Http::Step();
        MainThread::RunPosted();
    }
    EXPECT_TRUE(until()) << "no answer in time";
}

// Returns once the callback has run, which says nothing about success: a failed update calls back
// too.
void Update() {
    bool done = false;
    BakeryGame::Service().DownloadUpdates([&] { done = true; });
    Frames([&] { return done; });
}

// A game and its services, which may fail on request.
struct LiveRefDataTest : testing::Test {
    BakeryGame game;
    // Built from `game.Stores`, so it must stay below `game`. The server stands below it in turn
    // and is therefore destroyed before the data that it serves.
    LiveRefData live{game.Stores, game.Rows(rows)};
    Loopback server;
    // Atomic, because the server's handlers run on its own threads while the test reads and writes
    // these from the main one.
    std::atomic<int> manifests = 0;
    std::atomic<bool> depotsBreak = false;
    // Changes the manifest on its way out; empty means untouched. It has no lock, so set it
    // between updates, when no request is under way.
    std::function<void(std::string&)> spoilManifest;

    LiveRefDataTest() {
        live.Serve(server.Routes());
        server.Routes().set_post_routing_handler([this](httplib::Request const& request, httplib::Response& response) {
            if (request.path.ends_with("manifest")) {
                ++manifests;
                if (spoilManifest) spoilManifest(response.body);
                // The spoilt body may be longer or shorter than the real one, and a stale length
                // would make the client cut it off or wait for more.
                response.set_header("Content-Length", std::to_string(response.body.size()));
            }
        });
        // Unhandled passes the request on to its route, Handled ends it here. The manifest still
        // arrives while depots break, so an update fails halfway through and not at its first
        // step.
        server.Routes().set_pre_routing_handler([this](httplib::Request const& request, httplib::Response& response) {
            if (!depotsBreak || !request.path.starts_with("/refds/depots/"))
                return httplib::Server::HandlerResponse::Unhandled;
            response.status = 500;
            response.set_content("out of flour", "text/plain");
            return httplib::Server::HandlerResponse::Handled;
        });
        server.Start();
        ServiceConfig::Connect({.Host = server.Address(), .AccessToken = [] { return "token"; }});
        game.Ship(rows);
        game.Start();
    }

    // The reload takes in whatever was downloaded and thereby clears `NewDataReadyToLoad`, so ask
    // for that flag before the price.
    int PlumPrice() {
        game.Service().Reload();
        return CakeStore::Get("plum")->Price;
    }
};

TEST_F(LiveRefDataTest, ANewPriceComesWithTheNextUpdate) {
    Update();
    live.Set("cake", "plum", "price", 4);
    EXPECT_EQ(PlumPrice(), 3);
    Update();
    EXPECT_TRUE(game.Service().NewDataReadyToLoad());
    EXPECT_EQ(PlumPrice(), 4);
    EXPECT_FALSE(game.Service().NewDataReadyToLoad());
    EXPECT_EQ(game.Cache().size(), 8u) << "the old depot is cleaned up";

    Update();
    EXPECT_FALSE(game.Service().NewDataReadyToLoad()) << "nothing changed";
    game.Start();
    EXPECT_EQ(PlumPrice(), 4) << "a new start keeps what was downloaded";
}

TEST_F(LiveRefDataTest, AFailedUpdateChangesNothing) {
    Complaints::Expect("Error parsing GET");
    Update();
    // Settles the first update, so that the flag below speaks of the failed one alone.
    game.Service().Reload();
    live.Set("cake", "plum", "price", 4);
    depotsBreak = true;
    Update();
    EXPECT_FALSE(game.Service().NewDataReadyToLoad());
    EXPECT_EQ(game.Cache().size(), 8u) << "no error page may pass for a depot";
    EXPECT_EQ(PlumPrice(), 3);

    depotsBreak = false;
    auto const before = game.Read(game.OnDevice("rmd5"));
    // These range from no JSON at all to a single bad entry. A checksum also names the file in the
    // cache, so `../rmd5` would lead out of the folder to the map itself, and an empty one would
    // name no file.
    for (auto const& manifest :
         {"", "null", "{}", R"({"depots": null})", R"({"depots": [{"reference": "cake-55.0.0", "url": "/x"}]})",
          R"({"depots": [{"reference": "cake-55.0.0", "url": "/depots/cake-55.0.0", "checksum": "../rmd5"}]})",
          R"({"depots": [{"reference": "cake-55.0.0", "url": "/depots/cake-55.0.0", "checksum": ""}]})"}) {
        spoilManifest = [&](std::string& body) { body = manifest; };
        Update();
        EXPECT_FALSE(game.Service().NewDataReadyToLoad()) << manifest;
        EXPECT_EQ(game.Read(game.OnDevice("rmd5")), before) << manifest;
    }
    // A name of 300 letters is longer than the 255 bytes that common file systems allow, so the
    // depot can't be stored. The next update, with an honest manifest, must still get through.
    spoilManifest = [](std::string& body) {
        body = R"({"depots": [{"reference": "cake-55.0.0", "url": "/depots/cake-55.0.0", "checksum": ")" +
               std::string(300, 'a') + "\"}]}";
    };
    Update();
    spoilManifest = nullptr;
    Update();
    EXPECT_EQ(PlumPrice(), 4);
}

TEST_F(LiveRefDataTest, ADepotThatTheServerForgetsComesBackWithTheNextStart) {
    // Four letters for four: the manifest now offers `pies-55.0.0`, and the cake store is left
    // without a depot until a new start brings back the shipped one.
    spoilManifest = [](std::string& body) { body.replace(body.find("cake-55.0.0"), 4, "pies"); };
    Update();
    EXPECT_THROW(game.Service().Reload(), InvalidOperation);
    game.Start();
    EXPECT_EQ(PlumPrice(), 3);
}

TEST_F(LiveRefDataTest, DepotsMayLieElsewhereButTheTokenStays) {
    Loopback elsewhere;
    std::atomic<bool> tokenSeen = false;
    elsewhere.Routes().set_pre_routing_handler([&](httplib::Request const& request, httplib::Response&) {
        tokenSeen = tokenSeen || request.has_header("Authorization");
        return httplib::Server::HandlerResponse::Unhandled;
    });
    live.Serve(elsewhere.Routes());
    elsewhere.Start();
    // Turns the relative addresses into full ones on the other server. The search can go on from
    // the same place, because the quote is now followed by the host and no longer matches.
    spoilManifest = [&](std::string& body) {
        std::string const here = "\"/depots/";
        for (auto at = body.find(here); at != body.npos; at = body.find(here, at))
            body.replace(at, here.size(), "\"" + elsewhere.Address("/refds/depots/"));
    };
    // Without a change no depot would have to be fetched, and a token that was not seen would
    // prove nothing.
    live.Set("cake", "plum", "price", 4);
    Update();
    EXPECT_EQ(PlumPrice(), 4);
    EXPECT_FALSE(tokenSeen);
}

TEST_F(LiveRefDataTest, WhoAsksDuringAnUpdateHearsItsOutcome) {
    std::vector<std::string> heard;
    // The second request joins the update that the first one began. The third comes from within a
    // callback, when that update is already over, so it waits for another manifest and is heard
    // last.
    game.Service().DownloadUpdates([&] {
        heard.push_back("first");
        game.Service().DownloadUpdates([&] { heard.push_back("third"); });
    });
    game.Service().DownloadUpdates([&] { heard.push_back("second"); });
    Frames([&] { return heard.size() == 3; });
    EXPECT_THAT(heard, testing::ElementsAre("first", "second", "third"));
    EXPECT_EQ(manifests, 2) << "an update asked for by a callback is a new one";
}

TEST_F(LiveRefDataTest, OnlyTheGroupSeesItsPrice) {
    Trebbit::ABTests::DeleteAllData();
    EXPECT_FALSE(Trebbit::ABTests::Initialized());
    EXPECT_THROW(Trebbit::ABTests::ABGroups(), InvalidOperation);
    Trebbit::ABTests::Initialize(std::make_unique<ServiceConfig>("/trebbit"));
    EXPECT_THROW(Trebbit::ABTests::Initialize(nullptr), InvalidOperation);

    live.PutIntoGroup("anna", "prices", "cheap");
    live.PutIntoGroup("ben", "prices", "dear");
    auto const price = [&](std::string const& player) {
        bool done = false;
        // `done` takes the outcome itself, so a failed fetch runs out of frames and fails the
        // test. The groups must reach `game.Player` before the reload in PlumPrice, which picks
        // the values by them.
        Trebbit::ABTests::FetchAssignments(player, {{"platform", "android"}}, [&](bool fetched) { done = fetched; });
        Frames([&] { return done; });
        game.Player = Trebbit::ABTests::ABGroups();
        return PlumPrice();
    };
    EXPECT_EQ(price("anna"), 1);
    auto const annas = Trebbit::ABTests::ABAssignments();
    EXPECT_EQ(price("ben"), 3);
    EXPECT_EQ(annas->front().GroupName, "cheap") << "a list once taken keeps its content";
    EXPECT_EQ(price("carla"), 3);
    EXPECT_TRUE(Trebbit::ABTests::ABGroups().empty());
}

// The game as it ships, with all its depots and the rows that its server starts with.
TEST(LiveGameTest, AChangeOnTheServerReachesThePlayersItIsFor) {
    TempFolder device;
    DataFolder::Set(device.Path());
    Preferences::Reload();
    StoreRegistry registry;
    RegisterStores(registry);
    LiveRefData live(registry.Stores(), ReadSourceRows("assets/refdata"));
    Loopback server;
    live.Serve(server.Routes());
    server.Start();
    ServiceConfig::Connect({.Host = server.Address(), .AccessToken = {}});
    // Another test in this process may have done this already, and a second Initialize throws.
    if (!Trebbit::ABTests::Initialized()) Trebbit::ABTests::Initialize(std::make_unique<ServiceConfig>("/trebbit"));
    auto& service = RefDataService::Instance();
    service.Initialize(std::make_unique<RefDataConfig>());
    service.LoadAll();
    Update();
    EXPECT_FALSE(service.NewDataReadyToLoad()) << "the server starts with the rows that ship";

    auto const price = [] { return GiftBoxStore::Get("gold")->HardCurrencyCost; };
    auto const shipped = price();
    live.Set("settings", "answer_time", "value", "12");
    live.Set("gift_box", "gold", "alt_values", Json::Parse(R"([
        {"trigger": "InAbTestGroup", "args": "boxes,cheap", "attribute": "hard_currency_cost", "value": 1}])"));
    live.PutIntoGroup("anna", "boxes", "cheap");
    Update();
    // Anna's group gets the price of 1, while ben is in no group and keeps the shipped one. The
    // new answer time has no trigger, so both see 12.
    for (auto const& [player, expected] : {std::pair("anna", 1), std::pair("ben", shipped)}) {
        bool fetched = false;
        Trebbit::ABTests::FetchAssignments(player, {}, [&](bool) { fetched = true; });
        Frames([&] { return fetched; });
        service.Reload();
        EXPECT_EQ(price(), expected) << player;
        EXPECT_EQ(SettingsStore::GetInt(Model::Settings::ANSWER_TIME), 12) << player;
    }
    service.Forget();
}

}
