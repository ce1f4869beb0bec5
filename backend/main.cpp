// The game's services on this machine, for playing without the internet:
//
//     server [PORT [FOLDER]]
//
// FOLDER keeps the players' data. Its file accounts.json says who is who: {"access token": "player"}. A new one gets an
// account with a token of its own. Its file groups.json, if there is one, puts players into the groups of tests:
// {"player": {"prices": "cheap"}}.
//
// Rows in assets/refdata may be edited while the server runs: a game that asks for news gets them as they are then.
#include "app/refdata/Stores.h"
#include "backend/bundles/BundleServer.h"
#include "backend/inventory/InventoryService.h"
#include "backend/refdata/LiveRefData.h"
#include "core/numbers/Numbers.h"
#include "data/refdata/StoreRegistry.h"
#include "engine/services/Guid.h"
#include "engine/services/SafeFile.h"

#include <iostream>

namespace fs = std::filesystem;

static Json Accounts(fs::path const& file) {
    if (auto const text = SafeFile::Read(file)) return Json::Parse(*text);
    Json const accounts = Json::Object().Set(Guid::New(), "player");
    SafeFile::Write(file, accounts.Write(JsonStyle::Indented));
    fs::permissions(file, fs::perms::owner_read | fs::perms::owner_write);
    return accounts;
}

static Com::Tarv::RefData::SourceRows Rows() { return Com::Tarv::RefData::ReadSourceRows("assets/refdata"); }

static void PutIntoGroups(LiveRefData& referenceData, fs::path const& file) {
    Json const groups = Json::Parse(SafeFile::Read(file).value_or("{}"));
    for (auto const& [player, tests] : groups.Members())
        for (auto const& [test, group] : tests.Members()) referenceData.PutIntoGroup(player, test, group.AsText());
}

// Whoever asks for news gets the rows as they stand in their files by then.
static void FollowEdits(httplib::Server& server, LiveRefData& referenceData) {
    server.set_pre_routing_handler([&](httplib::Request const& request, httplib::Response&) {
        try {
            if (request.path == "/refds/api/depots/manifest") referenceData.Publish(Rows());
        } catch (std::exception const& mistake) {
            std::cerr << "The rows stay as they were: " << mistake.what() << std::endl;
        }
        return httplib::Server::HandlerResponse::Unhandled;
    });
}

// A service that has nothing to tell here.
static void ServeNothing(httplib::Server& server, std::string const& path, char const* nothing) {
    server.Get(path, [nothing](httplib::Request const&, httplib::Response& response) {
        response.set_content(nothing, "application/json");
    });
}

int main(int count, char** arguments) try {
    int const port = count > 1 ? ParseNumber<int>(arguments[1]) : 8770;
    fs::path const folder = count > 2 ? arguments[2] : "build/server";
    fs::create_directories(folder);

    InventoryService inventory(folder / "inventory.sqlite");
    Json const accounts = Accounts(folder / "accounts.json");
    for (auto const& [token, player] : accounts.Members()) inventory.AddAccount(token, player.AsText());

    Com::Tarv::RefData::StoreRegistry registry;
    RegisterStores(registry);
    LiveRefData referenceData(registry.Stores(), Rows());
    PutIntoGroups(referenceData, folder / "groups.json");

    httplib::Server server;
    inventory.Serve(server);
    referenceData.Serve(server);
    BundleServer::Serve(server);
    ServeNothing(server, "/factory/api/packs", "[]");        // no new questions
    ServeNothing(server, "/userprofiles/api/user/.*", "{}"); // no forecasts
    FollowEdits(server, referenceData);

    std::cout << "Serving on http://127.0.0.1:" << port << ", accounts in " << folder / "accounts.json" << std::endl;
    if (!server.listen("127.0.0.1", port)) throw std::runtime_error("The port " + std::to_string(port) + " is taken");
} catch (std::exception const& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
