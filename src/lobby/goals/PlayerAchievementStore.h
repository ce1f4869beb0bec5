// What the player has achieved, and which things he has done once.
#pragma once
#include "lobby/goals/PlayerAchievement.h"

namespace PlayerAchievementStore {

void Load(bool force = false);
void Unload();

bool IsComplete(std::string const& reference);
// An achievement stands on its last tier then, in full. The first date stays; one that is switched off is left alone.
void MarkComplete(std::string const& reference);

// Older versions did not note the targets.
void MigratePlayerAchievementsToHaveProgressRequiredForTier();

}
