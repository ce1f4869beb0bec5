/*
 * Works out the gem price of a power-up in a running match and counts the impulse purchases that
 * can raise it. The stage's modifier goes onto the base cost first; then either the rung or the
 * number of purchases, as the active tests decide, says how many steps the price climbs. The
 * counts are kept by power-up reference, and one that was never bought counts as zero.
 */
#include "match/powerups/PowerUpTracker.h"

#include "core/numbers/Numbers.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "rewards/records/Item.h"

namespace Model {
namespace {

int PriceAfterSteps(PowerUp const& powerUp, int base, int steps) {
    constexpr float roundPrice = 5;
    if (powerUp.ScaleType == PowerUp::CostScaleType::Linear)
        return Clamped<int>(base + std::int64_t{steps} * powerUp.LinearCostScale);
    if (powerUp.ScaleType != PowerUp::CostScaleType::Exponential) return base;
    float const exact = std::pow(powerUp.ExponentialCostScale, static_cast<float>(steps)) * static_cast<float>(base);
    // Rounds up to a multiple of 5: base 10, scale 1.5 and 2 steps give 22.5, so 25. Zero steps
    // round too, so a base of 12 costs 15.
    return ToInteger<int>(std::ceil(exact / roundPrice) * roundPrice);
}

}

int PowerUpTracker::CalcInGameCostForPowerup(PowerUp const& powerUp) const {
    bool const byRung = ABTests::IsActive(ABTests::LIFELINE_COST_BY_LADDER_TIER);
    bool const byUse = ABTests::IsActive(ABTests::LIFELINE_COST_BY_USAGE);
    int const base = powerUp.BaseCost + StageModifier(powerUp).value_or(0);
    // With both tests on neither wins, and the price stays flat just as with both off.
    if (byRung == byUse) return base;
    return PriceAfterSteps(powerUp, base,
                           byRung ? activeIndex() : GetNumberOfImpulsePurchasesToCountForCostScaling(powerUp));
}

std::optional<int> PowerUpTracker::StageModifier(PowerUp const& powerUp) const {
    if (!ABTests::IsActive(ABTests::IMPULSE_COST_SCALING)) return std::nullopt;
    for (auto const& modifier : powerUp.ImpulseBaseCostModifiersByStage)
        if (modifier.StageReference == stageReference) return modifier.ImpulseBaseCostModifier;
    return std::nullopt;
}

int PowerUpTracker::ImpulsePurchasesMadeDuringCurrentGame(std::string const& powerUpReference) const {
    auto const bought = purchases.find(powerUpReference);
    return bought == purchases.end() ? 0 : bought->second;
}

int PowerUpTracker::GetNumberOfImpulsePurchasesToCountForCostScaling(PowerUp const& powerUp) const {
    bool const lifeline =
        powerUp.Reference == ItemStore::POWERUP_EXTRA_LIFE || powerUp.Reference == ItemStore::POWERUP_JUMP_QUESTION;
    if (!lifeline || !SettingsStore::GetBool(Settings::JUMP_QUESTION_COUPLED_TO_EXTRA_LIFE_IMPULSE_COST))
        return ImpulsePurchasesMadeDuringCurrentGame(powerUp.Reference);
    // Coupled, the two share one count: 1 extra life and 2 jumps make 3 steps for either.
    return ImpulsePurchasesMadeDuringCurrentGame(ItemStore::POWERUP_EXTRA_LIFE) +
           ImpulsePurchasesMadeDuringCurrentGame(ItemStore::POWERUP_JUMP_QUESTION);
}

}
