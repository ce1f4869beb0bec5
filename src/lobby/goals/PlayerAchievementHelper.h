// Where the game reports what may count for an achievement, and where its rewards are claimed.
#pragma once
#include "rewards/GrantedRewards.h"

namespace Model {
class User;
}

namespace PlayerAchievementHelper {

// False only for an achievement that is switched off.
bool EligibleFor(std::string const& reference);

void RecordGiftBoxOpening(GiftBoxRewards const& boxes);
// The stages of all levels up to this one count: a single grant may pass several.
void RecordLevelUp(int newLevel);
void RecordItemsGranted();
void RecordUpgradeExpert();
void RecordLogin();
// What the player did before an achievement existed counts once.
void GrantRetroactiveProgress(Model::User const& user);

// One tier. None when there is nothing to claim, or the tier has no reward.
std::optional<GrantedRewards> ClaimAndGrantNextClaimableRewards(std::string const& reference);

}
