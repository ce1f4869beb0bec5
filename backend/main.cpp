// The game's services on this machine, for playing without the internet:
//
//     server [PORT [FOLDER]]
//
// FOLDER keeps the players' data. Its file accounts.json says who is who: {"access token": "player"}. A new one gets an
// account with a token of its own.
#include "app/refdata/Stores.h"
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

int main(int count, char** arguments) try {
    int const port = count > 1 ? ParseNumber<int>(arguments[1]) : 8770;
    fs::path const folder = count > 2 ? arguments[2] : "build/server";
    fs::create_directories(folder);

    InventoryService inventory(folder / "inventory.sqlite");
    Json const accounts = Accounts(folder / "accounts.json");
    for (auto const& [token, player] : accounts.Members()) inventory.AddAccount(token, player.AsText());

    Com::Tarv::RefData::StoreRegistry registry;
    RegisterStores(registry);
    LiveRefData referenceData(registry.Stores(), Com::Tarv::RefData::ReadSourceRows("assets/refdata"));

    httplib::Server server;
    inventory.Serve(server);
    referenceData.Serve(server);
    std::cout << "Serving on http://127.0.0.1:" << port << ", accounts in " << folder / "accounts.json" << std::endl;
    if (!server.listen("127.0.0.1", port)) throw std::runtime_error("The port " + std::to_string(port) + " is taken");
} catch (std::exception const& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
