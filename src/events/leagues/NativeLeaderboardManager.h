// The game's board at the platform's games service. Without a full sign-in there, nothing happens.
#pragma once
#include <cstdint>
#include <functional>
#include <string>

namespace NativeLeaderboardManager {

void Initialize(std::string const& leaderboardId);
void ReportScore(std::int64_t score, std::function<void(bool success)> callback = {});
void ShowLeaderboardUI();
void GetRankAndScoreOfLocalUser(std::function<void(int rank, std::int64_t score)> callback);

}
