/*
 * Prices a bet by multiplying the cost and payouts of the first campaign stage. Every amount is
 * looked up when asked for; nothing is cached in the row.
 */
#include "match/records/BetScale.h"

#include "core/numbers/Numbers.h"
#include "lobby/stages/records/Stage.h"

namespace Model {
namespace {

// Multiplies in 64 bits, since 2,000,000 times 2,000 would already overflow an int; Clamped then
// brings the product back to int.
int Staked(int amount, BetScale const& bet) { return Clamped<int>(std::int64_t{amount} * bet.BetMultiplier); }

}

std::shared_ptr<Stage const> BetScale::GetBaseStage() { return StageStore::GetFirstCampaignStage(); }

int BetScale::GetCostForCampaignStage() const {
    // Without a first stage the cost is 0, and so are the payouts below.
    auto const base = GetBaseStage();
    return base ? Staked(base->BaseCost.Amount, *this) : 0;
}

int BetScale::SoftCurrencyPayoutForRewardTier(int rewardTierIndex) const {
    auto const base = GetBaseStage();
    return base ? Staked(base->SoftCurrencyPayoutForRewardTier(rewardTierIndex), *this) : 0;
}

int BetScale::TotalSoftCurrencyPayout() const {
    auto const base = GetBaseStage();
    return base ? Staked(base->TotalSoftCurrencyPayout(nullptr), *this) : 0;
}

}

BetScaleStore::Row BetScaleStore::GetByBetIndex(int betIndex) {
    return Find([&](Model::BetScale const& bet) { return bet.BetIndex == betIndex; });
}

// Several bets may open with the same stage, hence a list, which may be empty.
std::vector<BetScaleStore::Row> BetScaleStore::GetByStageUnlockIndex(int stageIndex) {
    return All([&](Model::BetScale const& bet) { return bet.StageUnlockIndex == stageIndex; });
}
