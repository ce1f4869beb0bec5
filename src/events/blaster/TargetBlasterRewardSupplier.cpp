/*
 * Pays XP at the end of a match, the same for a win and a loss, since the match logic is not read.
 */
#include "events/blaster/TargetBlasterRewardSupplier.h"

#include "events/flash/FlashEventGameRewardService.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/BetScaleUnlockPolicy.h"
#include "match/IMode.h"

namespace Game {

RewardSupplierOutput TargetBlasterRewardSupplier::GetGameEndRewards(Logic const&) const {
    auto const bet = BetScaleUnlockPolicy::GetMaxUnlockedBet();
    int const xp = bet ? bet->Xp : StageUnlockHelper::GetUserLastUnlockedStage()->XpReward;
    RewardSupplierOutput output;
    output.PlayerRewards.Amounts.BaseItemAmounts.emplace_back(ItemStore::XP, xp);
    // The bonus is worked out from the same base XP, with the stage of this match.
    FlashEventGameRewardService::AddBonusXpFromFlashEvent(output.PlayerRewards, *mode.Stage(), xp);
    return output;
}

}
