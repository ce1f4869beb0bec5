// Asks for a new access token, and knows when to ask next: at half the token's life, and after a failure in 0.2, 0.4,
// 0.8... and at last every 10 seconds. When the service refuses the refresh token, the player is signed in anew.
#pragma once
#include "core/BasicSingleton.h"
#include "core/time/DateTime.h"

namespace Com::Tarv::Pelm {

struct TarvAuthResponse;

enum class AuthRefreshStatus { Refreshing, RefreshFailed, Refreshed };

class AuthRefresher : public BasicSingleton<AuthRefresher> {
public:
    using OnComplete = std::function<void(AuthRefreshStatus)>;

    // For a new token it only schedules the next refresh.
    void Refresh(bool newToken);
    // With the flag, a new sign-in also runs the callbacks that wait for the library's start.
    void MakeRefreshCall(OnComplete onComplete = {}, bool callExistingAuthCallbacksOnReAuth = false);

    AuthRefreshStatus RefreshStatus() const { return refreshStatus; }
    DateTime RefreshTime() const { return refreshTime; }
    static std::int64_t EarlyRefreshTimeSeconds();

private:
    static constexpr float REFRESH_BUFFER_THROTTLE = 0.5f;
    static constexpr float REFRESH_BACKOFF_BASE = 0.1f;
    static constexpr float MAX_REFRESH_BACKOFF = 10;
    static constexpr float REFRESH_BACKOFF_RATE = 2;

    static bool ProcessRefreshTokenResponse(TarvAuthResponse response);
    static void RepairSignIn(bool callExistingAuthCallbacks);
    void Finish(bool refreshed, OnComplete const& onComplete);
    void UpdateRefreshTime();

    AuthRefreshStatus refreshStatus = AuthRefreshStatus::Refreshing;
    float refreshBackoffMultiplier = 1;
    DateTime refreshTime;
};

}
