/*
 * Decides when AuthRefresher has to act. Initialize fetches the refresher and listens for pauses;
 * from then on Update and the return from a pause both ask CanRefresh before they start a request.
 * ForceRefresh skips that question and passes the caller's callback on.
 */
#include "services/login/tokens/RefreshManager.h"

#include "core/Callback.h"
#include "core/time/DeviceClock.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "engine/Engine.h"
#include "services/login/Auth.h"

namespace Com::Tarv::Pelm {

void RefreshManager::Initialize() {
    if (refresher) return;
    refresher = &AuthRefresher::Instance();
    // Besides scheduling, this moves the status away from its initial Refreshing; otherwise
    // CanRefresh would stay false and Update would not start a request.
    refresher->Refresh(true);
    Engine::Paused().Add(*this, [this](bool paused) {
        if (!paused && CanRefresh()) refresher->MakeRefreshCall();
    });
}

bool RefreshManager::CanRefresh() const {
    return refresher && Auth::AuthStatus() == Auth::AuthenticationStatus::Authenticated &&
           refresher->RefreshStatus() != AuthRefreshStatus::Refreshing;
}

void RefreshManager::ForceRefresh(AuthRefresher::OnComplete onComplete, bool callExistingAuthCallbacksOnReAuth) {
    if (refresher)
        refresher->MakeRefreshCall(std::move(onComplete), callExistingAuthCallbacksOnReAuth);
    else
        SafeInvoke(onComplete, AuthRefreshStatus::RefreshFailed);
}

// Where the services share the device's clock, they refuse every token that was made before somebody set it.
void RefreshManager::Update() {
    if (!CanRefresh()) return;
    // Both clocks advance together, so their difference stays put until the device's clock is set.
    // Putting it forward an hour adds 3600 seconds, far beyond the 5 allowed. The first Update
    // compares the difference with itself and so sees no change. Smaller shifts leave the stored
    // value alone and are measured against it again next time.
    TimeSpan const set = DeviceClock::UtcNow() - DeviceClock::Steady();
    bool const clockWasSet = !TimeSpanExtensions::IsApproximately(set, deviceClockSet.value_or(set), 5s);
    if (clockWasSet || !deviceClockSet) deviceClockSet = set;
    if (clockWasSet || Utilities::SystemTime::Now() >= refresher->RefreshTime()) refresher->MakeRefreshCall();
}

}
