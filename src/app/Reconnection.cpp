#include "app/Reconnection.h"

#include "core/time/QzoSystemTime.h"
#include "engine/Engine.h"
#include "engine/frame/RunState.h"
#include "engine/services/Device.h"
#include "services/authentication/QzoAuthService.h"

namespace {

// Seconds between two attempts, which double; a request is given up sooner.
constexpr int firstBreak = 10, longestBreak = 320;

struct Attempts : Referable {
    // The server's time is forgotten in the background, and comes back with the player.
    Attempts() {
        Engine::Paused().Add(*this, [this](bool isPaused) { paused = isPaused; });
    }

    bool paused = false;
    int nextBreak = firstBreak;
    int waited = 0;
};
}

void Reconnection::EverySecond() {
    auto& attempts = RunState<Attempts>();
    if (attempts.paused || QzoSystemTime::HasServerTime() || !Device::IsOnline()) {
        attempts.nextBreak = firstBreak;
        attempts.waited = 0;
        return;
    }
    if (++attempts.waited < attempts.nextBreak) return;
    attempts.waited = 0;
    attempts.nextBreak = std::min(2 * attempts.nextBreak, longestBreak);
    auto& account = QzoAuthService::Instance();
    if (account.IsAuthenticated())
        account.RefreshAuthToken({});
    else
        account.ReattemptAuth([] { QzoAuthService::Instance().UpdateUserDataToBest(); }, {});
}
