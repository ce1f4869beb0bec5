// How far the lobby has shown the player's way through the campaign. It may lag behind the level: the stages in between
// are still to be revealed, one after the other.
#pragma once
#include "lobby/stages/records/Stage.h"

namespace CarouselStageViewHelper {

using Stage = StageStore::Row;
inline constexpr char const* CAROUSEL_LAST_STAGE_UNLOCKED = "carousel_last_stage_unlocked";
inline constexpr char const* DEFAULT_CAROUSEL_LAST_UNLOCKED_STAGE = "stage_01";

// One that no longer exists is replaced by the highest of the player's level.
Stage GetLastUnlockedStage();
void UpdateLastUnlockedStageToHUS(int userLevel);
void UpdateLastUnlockedStageToStage(std::string const& stageReference);

// So many stages are still to be revealed.
int CalculateDistanceToHus(int userLevel);
bool ShouldPerformStageUnlockAnim(int userLevel);

// How the amount of a welcome gift reads.
std::function<std::string(std::int64_t)> FormatStageUnlockRewardAmountText(std::string const& itemReference);

// Older versions kept a single note of the last stage.
void MigrateLastUnlockedStageToNewPlayerData();

}
