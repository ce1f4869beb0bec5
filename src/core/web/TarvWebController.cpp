/*
 * Builds requests, sends them through Http and raises the events around them. Send makes the
 * request, MakeAsyncRequest checks the configuration and the network, and the callback given to
 * Http::Send handles the answer. That callback holds the shared state and the request but not the
 * controller, so it can still finish once the controller is gone.
 */
#include "core/web/TarvWebController.h"

#include "core/time/DeviceClock.h"
#include "core/web/Address.h"
#include "engine/frame/Guard.h"
#include "engine/services/Log.h"

using namespace Tarv::Library::Web;

static TarvWebController* newest = nullptr;

TarvWebController::TarvWebController(std::optional<TarvWebConfig> config, std::function<bool()> onlineTest)
    : Config(std::move(config))
    , isOnline(std::move(onlineTest)) {
    newest = this;
}

TarvWebController::~TarvWebController() {
    // An older controller may go after a newer one was made, and must not clear the newer one's
    // place.
    if (newest == this) newest = nullptr;
}

TarvWebController* TarvWebController::Get() {
    if (!newest) Log::Error("Error TarvRequester not instantiated");
    return newest;
}

void TarvWebController::Send(std::string const& path, TarvRequestType requestType, Json const& parameters,
                             std::function<void(bool, TarvRequest const*)> onComplete, HttpHeaders headers,
                             int timeoutSeconds) {
    if (path.empty()) {
        Log::Warning("TarvWeb: Null or empty URL provided.");
        SafeInvoke(onComplete, false, nullptr);
        return;
    }
    TarvWebConfig const config = Config.value_or(TarvWebConfig());
    auto const completion = [onComplete = std::move(onComplete)](bool success, TarvRequest const& request) {
        SafeInvoke(onComplete, success, &request);
    };
    MakeAsyncRequest(
        std::make_shared<TarvRequest>(config.Host, path, requestType, parameters, headers, completion, timeoutSeconds,
                                      Signature{config.KeyPoint, config.UserIdentifier, DeviceClock::UtcNow()}));
}

void TarvWebController::MakeAsyncRequest(std::shared_ptr<TarvRequest> const& request) {
    state->beforeRequest.Raise(*request);
    if (!Config) {
        Log::Warning("Please setup a TarvWeb config");
        return;
    }
    if (isOnline && !isOnline()) {
        request->SetError("Network not available");
        request->RequestComplete(false);
        return;
    }

    HttpRequest http{.Method = request->PostData() ? "POST" : "GET",
                     .Address = request->Url(),
                     .Headers = request->Headers(),
                     .Body = request->PostData()};
    // Zero and negative values both mean the default.
    http.TimeoutSeconds = request->TimeoutSeconds() > 0 ? request->TimeoutSeconds() : DEFAULT_TIMEOUT_SECONDS;
    std::string const host = Address::Parse(request->Url()).Host;
    // A cookie is a secret between the player and the server that set it.
    if (!state->cookie.empty() && state->cookieHost == host && !http.Headers.Find("COOKIE"))
        http.Headers.Set("COOKIE", state->cookie);

    // The success hook is copied at sending, so a later change of Config does not affect requests
    // under way.
    Http::Send(std::move(http), [state = state, request, host, heard = Config->Success](HttpResponse const& response) {
        bool const success = response.Succeeded();
        // The hook, the events and the completion all read the answer from the request, so it is
        // stored before they run.
        request->SetResponse(response);
        if (success) Guard("a web success hook", [&] { SafeInvoke(heard, *request); });
        state->beforeResponse.Raise(*request);
        // Attributes after the first ';' are dropped: "id=7; Path=/" is kept as "id=7", and
        // without a ';' the whole value stays. This comes before RequestComplete, so that a
        // request sent from the completion to the same host already carries the cookie.
        if (std::string const* const cookie = response.Headers.Find("Set-Cookie"); success && cookie) {
            state->cookie = cookie->substr(0, cookie->find(';'));
            state->cookieHost = host;
        }
        request->RequestComplete(success);
        state->afterResponse.Raise(*request);
    });
}
