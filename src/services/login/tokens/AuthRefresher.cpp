/*
 * Renews the access token and plans when to try again. MakeRefreshCall sends the refresh token; a
 * good answer is written into the token that TokenHelper holds, and a 401 starts a new sign-in.
 * Both kinds of answer end in Finish, which sets the status, then the next time, and then tells
 * the caller. Refresh(true) goes straight to Finish without a request. RefreshManager reads the
 * status and the time from here to decide when to call again.
 */
#include "services/login/tokens/AuthRefresher.h"

#include "core/time/QzoSystemTime.h"
#include "core/web/RequestQueue.h"
#include "engine/frame/Guard.h"
#include "services/login/ApiClient.h"
#include "services/login/Auth.h"
#include "services/login/CallbackManager.h"
#include "services/login/ServerTimeAdjusterWithCallbacks.h"
#include "services/login/tokens/TokenHelper.h"

namespace Com::Tarv::Pelm {

// The player may have signed out, or in as somebody else, while the answer was on its way.
static bool IsCurrent(std::string const& refreshToken) {
    return TokenHelper::AuthToken() && TokenHelper::AuthToken()->RefreshToken == refreshToken;
}

void AuthRefresher::Refresh(bool newToken) { newToken ? Finish(true, {}) : MakeRefreshCall(); }

void AuthRefresher::MakeRefreshCall(OnComplete onComplete, bool callExistingAuthCallbacksOnReAuth) {
    // A valid refresh token implies that there is a token, so it can be dereferenced below. This
    // early way out tells the caller but leaves the status and the next time as they were.
    if (!TokenHelper::ValidRefreshToken() || !ApiClient::Instance())
        return void(SafeInvoke(onComplete, AuthRefreshStatus::RefreshFailed));

    // Read before the request, as the answer overwrites the expiry: only a token that had already
    // run out makes the callbacks run on success.
    bool const wasValid = TokenHelper::TokenIsValid();
    std::string const refreshToken = TokenHelper::AuthToken()->RefreshToken;
    auto const success = [=, this](TarvAuthRefreshResponse const& response) {
        // IsCurrent has to come first, because it also makes sure that there is still a token for
        // ProcessRefreshTokenResponse to dereference.
        bool const refreshed = IsCurrent(refreshToken) && ProcessRefreshTokenResponse(response);
        if (refreshed && !wasValid)
            Guard("a repaired token",
                  [] { CallbackManager::CallCallbacksWithType(CallbackType::OnRefreshTokenBecameValid); });
        Finish(refreshed, onComplete);
    };
    auto const failure = [=, this](HttpHeaders const&, long statusCode, std::string const&) {
        // Only a 401 counts as a refusal. After other failures the refresh token stays valid, and
        // Finish merely sets the time of the next attempt.
        if (statusCode == 401 && IsCurrent(refreshToken)) RepairSignIn(callExistingAuthCallbacksOnReAuth);
        Finish(false, onComplete);
    };
    // Set before the request leaves, so that it could not overwrite the result of an answer that
    // came at once.
    refreshStatus = AuthRefreshStatus::Refreshing;
    ApiClient::Instance()->RefreshToken(refreshToken, success, failure);
}

std::int64_t AuthRefresher::EarlyRefreshTimeSeconds() {
    return ToInteger<std::int64_t>(static_cast<float>(TokenHelper::TokenDuration()) * REFRESH_BUFFER_THROTTLE);
}

// Decoding works on this method's own copy of the response. Nothing is stored until the response
// is valid and names the same player; the refresh token itself is kept.
bool AuthRefresher::ProcessRefreshTokenResponse(TarvAuthResponse response) {
    response.DecodeJWT();
    TarvAuthToken& token = *TokenHelper::AuthToken();
    if (!response.IsValid() || response.GetUserID() != token.Id) return false;
    token.ValidRefreshToken = true;
    token.AccessToken = response.AccessToken;
    token.IssueTime = response.GetIssueTimeSeconds();
    token.ExpirationTime = response.GetExpirationTime();
    TokenHelper::PersistNewAuthToken(token);
    Guard("the server's time", [&] { ServerTimeAdjusterWithCallbacks::UpdateServerTime(response, false); });
    return true;
}

void AuthRefresher::RepairSignIn(bool callExistingAuthCallbacks) {
    TokenHelper::AuthToken()->ValidRefreshToken = false;
    TokenHelper::PersistNewAuthToken(*TokenHelper::AuthToken());
    // At the start the library signs in again by itself.
    if (Auth::AuthStatus() == Auth::AuthenticationStatus::WaitingForProviderInit) return;
    using Tarv::ApiClient::RequestQueue;
    // The queue is held before the new attempt begins, and the same release is handed over as both
    // callbacks.
    RequestQueue::Instance().StartBlockingRequestQueue();
    auto const release = [] { RequestQueue::Instance().ReleaseRequestQueue(); };
    Auth::ReattemptAuth(release, release, callExistingAuthCallbacks);
}

void AuthRefresher::Finish(bool refreshed, OnComplete const& onComplete) {
    refreshStatus = refreshed ? AuthRefreshStatus::Refreshed : AuthRefreshStatus::RefreshFailed;
    UpdateRefreshTime();
    SafeInvoke(onComplete, refreshStatus);
}

void AuthRefresher::UpdateRefreshTime() {
    DateTime const now = Utilities::SystemTime::Now();
    if (refreshStatus == AuthRefreshStatus::Refreshed) {
        refreshTime = now + std::chrono::seconds(EarlyRefreshTimeSeconds());
        refreshBackoffMultiplier = REFRESH_BACKOFF_RATE;
        return;
    }
    // After a success the multiplier is 2, so the first failure waits 2 * 0.1 = 0.2 seconds. The
    // sixth waits 6.4, and the seventh would wait 12.8 but is cut to 10. Only the wait is capped;
    // the multiplier goes on doubling until the next success.
    refreshTime = now + SpanFromSeconds(std::min(refreshBackoffMultiplier * REFRESH_BACKOFF_BASE, MAX_REFRESH_BACKOFF));
    refreshBackoffMultiplier *= REFRESH_BACKOFF_RATE;
}

}
