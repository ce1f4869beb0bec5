// What is reported of the player's way through the game: levels, goals and achievements.
#pragma once
#include "services/analytics/QuizoraLogger.h"

namespace QuizoraLogger {

// The level passed is the new one; the signature has no place for the old.
void LevelUp(int newLevel);

void AchievementReceive(std::string const& reference, int newTierIndex);
// The last three arguments are all int, so a swapped pair still compiles: first the tier, then the
// amount progressed, then the initial progress.
void AchievementProgress(std::string const& reference, int tierIndex, int amountProgressed, int initialProgress);
void AchievementComplete(std::string const& reference, int completedTierIndex);

namespace GoalsLogger {
// The stage is an EventData::Text and can be std::nullopt, whereas reference, startDate and type
// are plain strings.
void Receive(std::string const& reference, std::string const& startDate, int requirement, EventData::Text const& stage,
             std::string const& type, int rank, int amountBefore);
void Progress(std::string const& reference, std::string const& startDate, int requirement, int progress,
              int initialProgress, EventData::Text const& stage, std::string const& type, int rank);
// The fourth argument is gamesPlayed here but progress in Progress, End and Discard; both are int,
// so the compiler will not catch a mix-up.
void Complete(std::string const& reference, std::string const& startDate, int requirement, int gamesPlayed,
              EventData::Text const& stage, std::string const& type, int rank, int amountBefore);
void End(std::string const& reference, std::string const& startDate, int requirement, int progress,
         EventData::Text const& stage, std::string const& type, int rank);
void Discard(std::string const& reference, std::string const& startDate, int requirement, int progress,
             EventData::Text const& stage, std::string const& type, int rank);
}
}
