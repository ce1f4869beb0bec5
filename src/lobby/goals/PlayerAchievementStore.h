// What the player has achieved, and which things he has done once. Asking for the progress of an achievement gives it a
// record; asking whether something is complete or claimable never does.
#pragma once
#include "lobby/goals/PlayerAchievement.h"
#include "lobby/goals/records/Achievement.h"

namespace PlayerAchievementStore {

void Load(bool force = false);
void Unload();
bool Loaded();

// Counts for every achievement of that action, or only for the one that is named.
void RecordAction(Model::Achievement::Action action, int amount, std::string const& parameter = "",
                  std::string const& whitelistedAchievementRef = "", bool retroactive = false);
// An achievement stands on its last tier then, in full. The first date stays; one that is switched off is left alone.
void MarkComplete(std::string const& reference);
void Remove(std::string const& reference);

bool IsComplete(std::string const& reference);
bool IsClaimable(std::string const& reference);
bool IsCompleteAndClaimed(std::string const& reference);
bool NeitherCompleteNorClaimable(std::string const& reference);

// Tiers are claimed one at a time, from the lowest.
std::optional<int> GetLowestClaimableRewardTierIndex(std::string const& reference);
void MarkTierRewardClaimed(std::string const& reference, int tier);
int NumberOfAchievementsWithClaimableRewards();

int GetProgress(std::string const& reference);
int GetLastSeenProgress(std::string const& reference);
int GetCurTierIndex(std::string const& reference);
int GetHighestTierIndexClaimed(std::string const& reference);
DateTime GetDateCompleted(std::string const& reference);
bool HasRetroactiveProgressBeenGranted(std::string const& reference);
bool HasUnseenProgress(std::string const& reference);
void RecordProgressSeen(std::string const& reference);

// Flags are not logged.
bool EligibleToLogAchievement(std::string const& reference);
// Older versions did not note the targets.
void MigratePlayerAchievementsToHaveProgressRequiredForTier();

}
