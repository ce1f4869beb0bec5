// How an opponent in a rivalry earns his coins. Nobody plays for him: a seed says when he posts which score, so that
// every look at him, on any device, finds the same.
#pragma once
#include "core/time/DateTime.h"

#include <utility>
#include <vector>

struct RivalOpponentData;

namespace Game::RivalAi {

struct RivalProgress {
    std::int64_t Xp = 0;
    std::int64_t CurrentScore = 0;
    std::vector<std::pair<DateTime, std::int64_t>> ScorePostSchedule; // in the order of time
};
RivalProgress GetUpdatedProgress(DateTime now, RivalOpponentData const& opponent);

// What the player would win in so many matches, climbing through the stages meanwhile, as far as he usually wins. Every
// rivalry won in this event makes the next one harder.
struct PlayerForm {
    int Level = 1;
    int RivalryWinDelta = 0;
    float AvgCorrectQuestions = 0;
    float WinRate = 0;
};
std::int64_t GenerateTargetScore(int targetGames, PlayerForm const& player, bool scaleByMaxBet);

}
