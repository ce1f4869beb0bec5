/*
 * Takes a request from Send through the checks in MakeAsyncRequest to Request, which starts a
 * TarvWWW or uses a prepared result. Both ways end in the same closure, which runs the success
 * hook, BeforeResponse, the cookie, the completion and AfterResponse in that order. The closure
 * shares the state that holds the events and the cookie, so it does not need the controller to be
 * alive.
 */
#include "core/web/legacy/TarvWebController.h"

#include "core/time/DeviceClock.h"
#include "core/web/Address.h"
#include "engine/frame/Guard.h"
#include "engine/services/Log.h"
#include "engine/services/MainThread.h"

using namespace Tarv::Library::Web;

static TarvWebController* newest = nullptr;

TarvWebController::TarvWebController(std::optional<TarvWebConfig> config, std::function<bool()> onlineTest)
    : Config(std::move(config))
    , isOnline(std::move(onlineTest)) {
    newest = this;
}

TarvWebController::~TarvWebController() {
    // When WebController::Initialize runs again, the new controller is made before the old one is
    // destroyed. Without this test the old one would wipe out the new one's entry.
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
    // Turns the reference into a pointer, since callers of Send get null where no request was
    // made, as for an empty path.
    auto const completion = [onComplete = std::move(onComplete)](bool success, TarvRequest const& request) {
        SafeInvoke(onComplete, success, &request);
    };
    MakeAsyncRequest(
        std::make_shared<TarvRequest>(config.Host, path, requestType, parameters, headers, completion, timeoutSeconds,
                                      Signature{config.KeyPoint, config.UserIdentifier, DeviceClock::UtcNow()}));
}

void TarvWebController::MakeAsyncRequest(std::shared_ptr<TarvRequest> const& request) {
    // Raised ahead of the checks, so listeners also hear of requests that are then held back.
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
    Request(request);
}

void TarvWebController::Request(std::shared_ptr<TarvRequest> const& request) {
    // Hook and request are captured now, so replacing Config later changes nothing for this
    // request.
    auto const complete = [state = state, request, heard = Config->Success](bool success) {
        // Guarded, so that a hook that throws does not keep the caller from hearing.
        if (success) Guard("a web success hook", [&] { SafeInvoke(heard, *request); });
        state->beforeResponse.Raise(*request);
        // Before the completion, so that a follow-up request sent from there to the same host has
        // the new cookie.
        if (success) state->KeepCookie(request->ResponseHeaders(), Address::Parse(request->Url()).Host);
        request->RequestComplete(success);
        state->afterResponse.Raise(*request);
    };
    // Results are used up from the front, one for each request that gets this far, and all
    // controllers share them: with SUCCESS and FAILURE queued, the first request succeeds and the
    // second fails. No transfer is attached, so the text is empty unless it was overridden.
    if (!NextResults.empty()) {
        bool const success = NextResults.front() == MockResult::SUCCESS;
        NextResults.pop_front();
        MainThread::Post([complete, success] { complete(success); });
        return;
    }
    HttpHeaders headers = request->Headers();
    state->AttachCookieToHeader(headers, Address::Parse(request->Url()).Host);
    int const timeout = request->TimeoutSeconds() > 0 ? request->TimeoutSeconds() : DEFAULT_TIMEOUT_SECONDS;
    // Success is judged through the request's handler, and HasError is true while there is none,
    // so the answer must arrive after SetHandler. An error set on the transfer by SetCustomError
    // also counts as a failure.
    request->SetHandler(std::make_shared<TarvWWW>(request->Url(), request->PostData(), std::move(headers), timeout,
                                                  [complete, request] { complete(!request->HasError()); }));
}

// A cookie is a secret between the player and the server that set it.
void TarvWebController::State::AttachCookieToHeader(HttpHeaders& headers, std::string const& host) const {
    // Hosts must match exactly, and a cookie header that the request brings itself is left as it
    // is.
    if (!cookie.empty() && cookieHost == host && !headers.Find("COOKIE")) headers.Set("COOKIE", cookie);
}

void TarvWebController::State::KeepCookie(HttpHeaders const& response, std::string const& host) {
    std::string const* const set = response.Find("Set-Cookie");
    // An answer that sets no cookie leaves the old one in place. There is room for one, so a
    // cookie from another host replaces it.
    if (!set) return;
    cookie = set->substr(0, set->find(';'));
    cookieHost = host;
}
