/*
 * Computes the soft currency reward from the undiscounted match cost, or returns the fixed reward
 * if no multiple is set.
 */
#include "rewards/records/ScalableReward.h"

#include "core/numbers/Numbers.h"
#include "lobby/stages/records/Stage.h"
#include "match/PvPMode.h"

namespace Model {

ItemAmountWithData ScalableReward::GetReward(Stage const& highestUnlocked, BetScale const* highestUnlockedBet) const {
    if (SoftCurrencyRewardAsMultipleOfHUSCost <= 0) return NonScaledReward;
    auto const cost = Game::PvPMode::GetCost(highestUnlocked.BaseCost, highestUnlocked, highestUnlockedBet)
                          .CostWithoutDiscountDaysReduction;
    auto const softCurrency = static_cast<float>(cost.Amount(ItemStore::SOFT_CURRENCY));
    // A multiple of 2.5 and a cost of 1000 give 2500.
    return {ItemStore::SOFT_CURRENCY, ToInteger<int>(SoftCurrencyRewardAsMultipleOfHUSCost * softCurrency)};
}

}
