#include "rewards/records/ScalableReward.h"

#include "core/numbers/Numbers.h"
#include "match/PvPMode.h"

namespace Model {

ItemAmountWithData ScalableReward::GetReward(Stage const& highestUnlocked, BetScale const* highestUnlockedBet) const {
    if (SoftCurrencyRewardAsMultipleOfHUSCost <= 0) return NonScaledReward;
    ItemAmount const cost = Game::PvPMode::GetCost(highestUnlocked, highestUnlockedBet);
    float const softCurrency = cost.ItemReference == ItemStore::SOFT_CURRENCY ? static_cast<float>(cost.Amount) : 0;
    return {ItemStore::SOFT_CURRENCY, ToInteger<int>(SoftCurrencyRewardAsMultipleOfHUSCost * softCurrency)};
}

}
