/*
 * Builds the climb's rungs as a copy, so that scaling by the bet or swapping boxes leaves the
 * stage records untouched.
 */
#include "match/versus/PvPModeRewardTierFactory.h"

#include "core/numbers/Numbers.h"
#include "lobby/stages/records/Stage.h"
#include "match/records/BetScale.h"

std::vector<Model::RewardTier> Game::PvPModeRewardTierFactory::GetRewardTiersForClimbPhase() const {
    if (SoftCurrencyBet) {
        auto rungs = Model::BetScale::GetBaseStage()->RewardTiers;
        // Multiplied in 64 bits and then limited: 3,000,000 coins at a multiplier of 1,000 exceed
        // an int and end at its maximum.
        for (auto& rung : rungs)
            rung.SoftCurrency = Clamped<int>(std::int64_t{rung.SoftCurrency} * SoftCurrencyBet->BetMultiplier);
        return rungs;
    }
    auto rungs = Stage->RewardTiers;
    if (OverrideGiftboxReferences.size() == rungs.size())
        for (std::size_t i = 0; i < rungs.size(); ++i) rungs[i].GiftBoxReference = OverrideGiftboxReferences[i];
    return rungs;
}
