/*
 * Takes device tokens with their topics over HTTP and keeps them in memory only, one subscription
 * per token, behind a mutex.
 */
#include "backend/push/PushService.h"

#include "engine/values/Json.h"

#include <httplib.h>

void PushService::Serve(httplib::Server& server) {
    server.Post("/push/api/tokens", [this](httplib::Request const& request, httplib::Response& response) {
        response.status = Accept(request);
        response.set_content("{}", "application/json");
    });
}

int PushService::Accept(httplib::Request const& request) try {
    auto const player = playerOf(request);
    if (!player) return 401;
    Json const wanted = Json::Parse(request.body);
    std::string const& token = wanted["token"].AsText();
    std::lock_guard const lock(mutex);
    // Each topic overwrites the one before, so the last in the list stays: "a", "b" leaves "b". An
    // empty list changes nothing and still gives 200.
    for (Json const& topic : wanted["topics"].Items()) subscriptions[token] = {*player, topic.AsText()};
    return 200;
} catch (JsonError const&) {
    return 400;
}

std::map<std::string, PushService::Subscription> PushService::Subscriptions() const {
    // The copy is made under the lock, so the caller can read it while requests go on.
    std::lock_guard const lock(mutex);
    return subscriptions;
}
