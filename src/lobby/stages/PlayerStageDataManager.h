// What the player has achieved on each stage: the highest safe rung, and all the cash won there, which earns the
// stage's stars.
#pragma once
#include <cstdint>
#include <optional>
#include <string>

namespace PlayerStageDataManager {

void Load(bool force = false);
void Unload();
bool Loaded();

// Over all stages; 0 before the first safe rung.
int HighestTierIndexReached();
std::optional<int> GetHighscoreForStage(std::string const& stageReference);
// True when it is a new best. A match that ended below the first safe rung (-1) is none.
bool SetHighscoreForStageIfApplicable(std::string const& stageReference, int finalSafeTierIndex);

std::int64_t GetCashTotalForStage(std::string const& stageReference);
void SetCashTotalForStage(std::string const& stageReference, std::int64_t amount);

// The stars of all stages together, and how many there are to earn.
struct MasteryStars {
    int Earned = 0;
    int Possible = 0;
};
MasteryStars CountMasteryStars(int userLevel);

}
