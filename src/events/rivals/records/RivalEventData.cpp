/*
 * Turns a bounty's multipliers into coins for one player. The base is his wallet or the full price
 * of a match on his highest stage; cost and reward both scale it through
 * GetScaledSoftCurrencyFromMultiplier, and the reward builds on the cost.
 */
#include "events/rivals/records/RivalEventData.h"

#include "core/collections/ListExtensions.h"
#include "core/numbers/MathTools.h"
#include "data/settings/ABTests.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/BetScaleUnlockPolicy.h"
#include "rewards/records/Item.h"

namespace Model {

// A day of discounts must not make the prize smaller than the stake, so it counts for neither.
static int FullPriceOfMatch(int playerLevel) {
    auto const stage = StageUnlockHelper::GetMaxUnlockedStageByLevel(playerLevel);
    // A base of 0 still ends in a valid price, since GetScaledCost raises it to the minimum.
    if (!stage) return 0;
    auto const bet =
        ABTests::IsActive(ABTests::BET_SCALING) ? BetScaleUnlockPolicy::GetMaxUnlockedBetWhenOnStage(*stage) : nullptr;
    return bet ? bet->GetCostForCampaignStage() : stage->BaseCost.Amount;
}

int RivalEventBounty::GetScaledSoftCurrencyFromMultiplier(float multiplier, int playerLevel,
                                                          std::int64_t walletSize) const {
    if (CostType == CostTypes::None) return 0;
    auto const base =
        static_cast<float>(CostType == CostTypes::MultipleOfWalletSize ? walletSize : FullPriceOfMatch(playerLevel));
    // With a base of 5000, a multiplier of 2.5 gives 12500, cut to 12000.
    return NumericExtensions::RemoveRemainder(ToInteger<int>(base * multiplier), 1000);
}

ItemAmount RivalEventBounty::GetScaledCost(int playerLevel, std::int64_t walletSize) const {
    int const scaled = GetScaledSoftCurrencyFromMultiplier(SoftCurrencyCost, playerLevel, walletSize);
    return {ItemStore::SOFT_CURRENCY, std::max(MIN_BOUNTY_SOFT_COST, scaled)};
}

ItemAmountWithData RivalEventBounty::GetReward(int playerLevel, std::int64_t walletSize) const {
    if (UnscaledOverrideReward) return *UnscaledOverrideReward;
    std::int64_t const extra =
        GetScaledSoftCurrencyFromMultiplier(SoftCurrencyRewardBaseValue, playerLevel, walletSize);
    // A cost of 12000 and an extra of 2000 pay 26000. The sum is made in 64 bits and then clamped,
    // so doubling a large cost can't overflow. With CostType None the extra is 0 and the minimum
    // cost of 1000 pays 2000.
    return {ItemStore::SOFT_CURRENCY, Clamped<int>(extra + 2LL * GetScaledCost(playerLevel, walletSize).Amount)};
}

RivalEventBounty const* RivalEventData::GetBountyOfLevel(int level) const {
    auto const bounty = std::ranges::find(Bounties, level, &RivalEventBounty::BountyLevel);
    return bounty == Bounties.end() ? nullptr : &*bounty;
}

}
