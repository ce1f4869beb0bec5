// The player's data on the server's side: it follows the account from device to device. Only the device that fetched
// the data last may upload; whoever comes with an older token must fetch it first.
//
//     InventoryService inventory(folder / "inventory.sqlite");
//     inventory.AddAccount("access token", "anna");
//     inventory.Serve(server.Routes());
//     inventory.Issue("anna", {{"item_reference", "soft_currency"}, {"value", 500}, {"reason", 1}});
#pragma once
#include "data/local/Connection.h"
#include "engine/values/Json.h"

#include <httplib.h>
#include <mutex>

class InventoryService {
public:
    // `playerOf` tells who is signed in with a request, beside the accounts that are added by hand.
    using PlayerOf = std::function<std::optional<std::string>(httplib::Request const&)>;
    explicit InventoryService(std::filesystem::path const& file, PlayerOf playerOf = {});

    void Serve(httplib::Server& server);

    // Whoever shows this access token is that player.
    void AddAccount(std::string const& accessToken, std::string const& userId);

    // Everything that is known of this player goes.
    void Forget(std::string const& userId);

    // A change that the player's game makes once: a grant, a removal, a corrected record. Returns its id. It is offered
    // until an upload says that it was made.
    std::string Issue(std::string const& userId, Json revision);

    // One record as the server knows it; null when there is none.
    Json Record(std::string const& userId, std::string const& key);

    // Whether a player may see what was spent in that account. Set before it serves.
    std::function<bool(std::string const& userId, std::string const& account)> OwnsAccount;
    // What others see of somebody who has no account, such as a rival in a league. Set before it serves.
    std::function<std::vector<Json>(std::string const& id)> RecordsOfStranger;

private:
    using Request = httplib::Request;
    using Response = httplib::Response;
    using Answer = Json (InventoryService::*)(std::string const& userId, Request const& request);
    httplib::Server::Handler Handle(Answer answer);

    Json GetToken(std::string const& userId, Request const& request);
    Json NewToken(std::string const& userId, Request const& request);
    Json GetInventory(std::string const& userId, Request const& request);
    Json GetRevisions(std::string const& userId, Request const& request);
    Json GetPublicRecords(std::string const& userId, Request const& request);
    Json StoreUpdates(std::string const& userId, Request const& request);
    Json DeleteItems(std::string const& userId, Request const& request);

    std::optional<std::string> UserOf(Request const& request);
    std::string TokenOf(std::string const& userId);
    std::string RenewToken(std::string const& userId);
    void RequireToken(std::string const& userId, std::string const& token);
    Json Items(std::string const& userId);

    PlayerOf signedIn;
    std::mutex mutex;
    Com::Tarv::Sqlite::Connection data;
};
