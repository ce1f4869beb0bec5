/*
 * Lets a signed-in player have himself forgotten: 401 without a player, 200 when forget succeeds,
 * 500 when something remains.
 */
#include "backend/consent/ScrubService.h"

#include <httplib.h>

void ScrubService::Serve(httplib::Server& server) {
    server.Post("/scrub", [this](httplib::Request const& request, httplib::Response& response) {
        auto const player = playerOf(request);
        response.status = !player ? 401 : forget(*player) ? 200 : 500;
        response.set_content("{}", "application/json");
    });
}
