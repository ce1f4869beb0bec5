/*
 * Sizes a coin goal by simulating the coming matches: XP grows with each batch of plays, XP
 * decides the stage, and the stage or the unlocked bet decides the coins.
 */
#include "lobby/goals/GoalHelper.h"

#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/BetScaleUnlockPolicy.h"
#include "player/User.h"

namespace Utilities::GoalHelper {

int GetUserDependantProgressRequirementForWinCoinGoal(Model::User const& user, int playsOnHUSRequired,
                                                      int avgFinalTierIndex) {
    auto const bet = ABTests::IsActive(ABTests::BET_SCALING) ? BetScaleUnlockPolicy::GetMaxUnlockedBet() : nullptr;
    int const unlockLevel = StageUnlockHelper::GetUserLastUnlockedStage()->UnlockLevel;
    // A player below the level of the last unlocked stage is counted from the XP which that level
    // requires.
    std::int64_t xp = user.Level < unlockLevel ? LevelStore::XpRequired(unlockLevel) : user.TotalXp();
    std::int64_t coins = 0;
    for (int playsLeft = playsOnHUSRequired; playsLeft > 0;) {
        auto const stage = StageUnlockHelper::GetMaxUnlockedStageByLevel(LevelStore::GetLevel(xp));
        if (!stage) break;
        // Plays are taken in batches up to the next stage: with 10 left and 4 to go, 4 count here
        // and 6 later. The lower bound of 1 keeps the loop moving.
        int const plays = std::clamp(StageUnlockHelper::NumberOfPlaysUntilNextStageUnlocked(xp), 1, playsLeft);
        coins += std::int64_t{plays} *
                 (bet ? bet->BetMultiplier *
                            StageStore::GetFirstCampaignStage()->SoftCurrencyPayoutForRewardTier(avgFinalTierIndex)
                      : stage->SoftCurrencyPayoutForRewardTier(avgFinalTierIndex));
        xp += std::int64_t{plays} * (bet ? bet->Xp : stage->XpReward);
        playsLeft -= plays;
    }
    return Clamped<int>(coins);
}

bool IndependentTimers() { return SettingsStore::GetBool(Model::Settings::GOALS_BOUND_TO_EACH_SLOT); }

}
