// Which stages a player may play at. Stages open with the level; how far the player has come is remembered, so that
// rewards, goals and events can follow it.
#pragma once
#include "lobby/stages/records/Stage.h"

namespace StageUnlockHelper {

using Stage = StageStore::Row;
inline constexpr char const* LAST_UNLOCKED_STAGE = "last_unlocked_stage";

// The highest stage of the campaign that is open at a level, none below the first.
Stage GetMaxUnlockedStageByLevel(int level);
int GetMaxUnlockedStageIndexByLevel(int level);
// None when all are open.
Stage GetNextUnlockedStageByLevel(int level);

// The player's last unlocked stage, as the lobby noted it. One that no longer exists is replaced by the highest of the
// player's level.
Stage GetUserLastUnlockedStage();
int GetUserLastUnlockedStageIndex();
// Every stage that the player may play at, up to that one.
std::vector<Stage> GetUserUnlockedActiveStages();
void UpdateLastUnlockedStageToStageReference(std::string const& stageReference);
// Where every player begins.
std::string DefaultLastUnlockedStage();
// Older versions noted less than the player had reached: the lobby's note or the level says more.
void MigrateLastUnlockedStage();

// So many unlock levels further down; none when there is nothing below.
Stage GetUserHighestUnlockedStageMinusX(int x);

// How many matches the player is away from the next stage, at the XP that one pays; the largest number when all are
// open.
int NumberOfPlaysUntilNextStageUnlocked(std::int64_t totalXp);

}
