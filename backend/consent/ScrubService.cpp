#include "backend/consent/ScrubService.h"

#include "backend/login/LoginService.h"
#include "backend/profiles/ProfileService.h"
#include "backend/support/SupportService.h"

void ScrubService::Serve(httplib::Server& server) {
    server.Post("/scrub", [this](httplib::Request const& request, httplib::Response& response) {
        response.set_content("{}", "application/json");
        auto const player = accounts.PlayerOf(request);
        if (!player) return void(response.status = 401);
        accounts.ForgetPerson(*player);
        profiles.ForgetFields(*player);
        response.status = support.ForgetCases(*player) ? 200 : 500;
    });
}
