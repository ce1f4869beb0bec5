/*
 * Passes scores and requests for one board on to GamesService, each behind a check that the
 * sign-in with the native provider is fully validated. Initialize keeps the board's id in run
 * state and has to come first, for the other calls read it there.
 */
#include "events/leagues/NativeLeaderboardManager.h"

#include "core/Callback.h"
#include "engine/frame/RunState.h"
#include "services/authentication/QzoAuthService.h"
#include "services/social/platforms/GamesService.h"

namespace NativeLeaderboardManager {
namespace {

struct NativeBoard {
    std::string id;
};

std::string const& BoardId() { return RunState<NativeBoard>().id; }

bool SignedIn() {
    auto const& auth = QzoAuthService::Instance();
    return auth.IsFullyAuthValidated(auth.NativeAuthProvider());
}

}

void Initialize(std::string const& leaderboardId) { RunState<NativeBoard>().id = leaderboardId; }

void ReportScore(std::int64_t score, std::function<void(bool success)> callback) {
    // The callback isn't called on this way out, so nobody may wait for it.
    if (!SignedIn()) return;
    GamesService::Get().ReportScore(BoardId(), score, [callback](bool success) { SafeInvoke(callback, success); });
}

void ShowLeaderboardUI() {
    if (SignedIn()) GamesService::Get().ShowLeaderboard(BoardId());
}

void GetRankAndScoreOfLocalUser(std::function<void(int rank, std::int64_t score)> callback) {
    if (SignedIn()) GamesService::Get().LoadRankAndScore(BoardId(), std::move(callback));
}

}
