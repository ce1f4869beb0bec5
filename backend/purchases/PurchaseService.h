// Keeps each player's purchases for real money, from their registration over the store's word that they were paid to
// the game's claim. Clients repeat what failed, so every call may come twice.
#pragma once
#include "backend/LocalServer.h"
#include "data/local/Connection.h"

#include <httplib.h>
#include <mutex>

class PurchaseService {
public:
    PurchaseService(std::filesystem::path const& file, PlayerOfRequest playerOf);
    void Serve(httplib::Server& server);

    // Of all players: paid, and not claimed yet.
    int UnclaimedPayments();

private:
    using Request = httplib::Request;
    using Answer = std::string (PurchaseService::*)(std::string const& player, Request const& request);

    httplib::Server::Handler Handle(Answer answer);
    std::string Fetch(std::string const& player, Request const& request);
    std::string Register(std::string const& player, Request const& request);
    std::string NotePayment(std::string const& player, Request const& request);
    std::string Claim(std::string const& player, Request const& request);
    std::string Cancel(std::string const& player, Request const& request);
    std::string OwnPurchaseId(std::string const& player, std::string const& id);

    PlayerOfRequest playerOf;
    std::mutex mutex;
    Com::Tarv::Sqlite::Connection data;
};
