// What lies in a player's inbox: the popup of these days, until he has read it. Nobody gets one in his first week,
// which is full of news as it is.
#pragma once
#include "backend/inbox/PopupPlan.h"
#include "data/local/Connection.h"

#include <httplib.h>
#include <mutex>

class InboxService {
public:
    using PlayerOf = std::function<std::optional<std::string>(httplib::Request const&)>;
    // When that player began; none while nothing is known of him.
    using BeginningOf = std::function<std::optional<DateTime>(std::string const& player)>;

    InboxService(std::filesystem::path const& file, PopupPlan popups, PlayerOf playerOf, BeginningOf beginningOf);
    void Serve(httplib::Server& server);

private:
    using Request = httplib::Request;
    using Response = httplib::Response;

    // The inbox, as the game reads it; no bytes when it is empty.
    std::string MessagesFor(std::string const& player, Request const& request);

    PopupPlan plan;
    PlayerOf signedIn;
    BeginningOf beginningOf;
    std::mutex mutex;
    Com::Tarv::Sqlite::Connection data;
};
