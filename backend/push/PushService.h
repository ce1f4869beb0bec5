// Knows which device wants which push messages. Nobody writes any here.
#pragma once
#include "backend/LocalServer.h"

#include <map>
#include <mutex>

namespace httplib {
class Server;
}

class PushService {
public:
    struct Subscription {
        std::string Player;
        std::string Topic;
    };

    explicit PushService(PlayerOfRequest players)
        : playerOf(std::move(players)) {}
    void Serve(httplib::Server& server);

    // By token. The game never leaves a topic, so the newest one counts.
    std::map<std::string, Subscription> Subscriptions() const;

private:
    // The status of the answer.
    int Accept(httplib::Request const& request);

    PlayerOfRequest playerOf;
    mutable std::mutex mutex;
    std::map<std::string, Subscription> subscriptions;
};
