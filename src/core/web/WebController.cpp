/*
 * Gives requests the backend's host, a user identifier and the player's token, and passes them to
 * one TarvWebController. Initialize has to come first: it sets backendHost, which SetUserId and
 * the token check read, and makes the controller. Without one, SetUserId changes nothing and
 * SendRequest answers at once with a failure.
 */
#include "core/web/WebController.h"

#include "core/web/Address.h"
#include "core/web/ApiClient.h"
#include "core/web/BuildSettings.h"
#include "core/web/ServiceConfig.h"
#include "core/web/WebPage.h"
#include "core/web/legacy/TarvWebController.h"
#include "engine/services/Device.h"
#include "engine/services/Guid.h"

using namespace Tarv::Library::Web;

namespace {

std::string backendHost;

// The player's token is for the game's own services, and for the one that forgets a player.
bool MayHaveToken(std::string const& endpointUrl) {
    // A mere path is joined to the backend's host, so it needs no comparison.
    if (!Address::IsWhole(endpointUrl)) return true;
    auto const host = Address::HostOf(endpointUrl);
    // An address without a host is refused first, as it would otherwise equal a backendHost that
    // has none either.
    return !host.empty() &&
           (host == Address::HostOf(backendHost) ||
            host == Address::HostOf(Com::Tarv::BuildScripts::BuildSettings::GetActiveEnvironment().scrubUrl));
}

std::string TextOf(bool success, TarvRequest const* answered) {
    if (!answered) return "Null request object returned";
    return success ? answered->Text() : answered->Error();
}

}

void WebController::Initialize(std::string const& endPoint) {
    static std::unique_ptr<TarvWebController> controller;
    backendHost = endPoint;
    // No KeyPoint is set here or in SetUserId, so Sign leaves the request alone and the bearer
    // token stays in the Authorization header.
    controller = std::make_unique<TarvWebController>(TarvWebConfig{.Host = endPoint, .UserIdentifier = Guid::New()});
    controller->BeforeResponse().AddForGood(
        [](TarvRequest& answered) { Com::Tarv::ApiClient::ServiceNotices::Heed(answered.ResponseHeaders()); });
}

void WebController::SetUserId(std::string const& userId) {
    if (auto* controller = TarvWebController::Get())
        controller->Config = TarvWebConfig{.Host = backendHost, .UserIdentifier = userId};
}

std::string WebController::AccessToken() { return ServiceConfig("").GetAuthorizationToken().value_or(""); }

void WebController::SendRequest(WebRequest request) {
    // An Authorization header that the caller has set is kept.
    if (!request.m_headers.Find("Authorization") && MayHaveToken(request.endpointUrl))
        request.m_headers.Set("Authorization", "Bearer " + AccessToken());
    // The request is copied, because the answer comes after SendRequest has returned.
    auto const hear = [request](bool success, TarvRequest const* answered) {
        if (!request.OnComplete) return;
        // A status of success does not count when the body is a web page: the caller hears a
        // failure, and OnFailedRequest is not called.
        if (success && answered && WebPage::Is(answered->Text()))
            return request.OnComplete({false, "A web page answered in place of the service"}, request);
        if (!success && Device::IsOnline()) SafeInvoke(OnFailedRequest, request, answered);
        request.OnComplete({success, TextOf(success, answered)}, request);
    };
    auto* controller = TarvWebController::Get();
    if (!controller) return hear(false, nullptr);
    controller->Send(request.endpointUrl, request.sendType, request.m_parameters, hear, request.m_headers,
                     request.timeoutSeconds);
}
