/*
 * Turns a machine's cost and its bet tiers into the list of bets on offer, and picks the one
 * selected at first. GetAvailableBets prices the tiers, then asks GetEligibility: an unlocked
 * player keeps them all and gets a first choice from GetInitialBetIndex, anyone else keeps the
 * lowest alone. The level and the options are copied at construction, so a level gained later
 * needs a new scaler.
 */
#include "events/capsules/VedodovurMachineBetScaler.h"

#include "core/diagnostics/Log.h"
#include "core/numbers/MathTools.h"
#include "player/User.h"

namespace {

void ReportMissingBets(Model::VedodovurCost const& vedodovurCost) {
    Com::Tarv::Utilities::Log::Exception(
        "VedodovurMachineBetScaler",
        "Attempted to get capsule machine bets associated with the `VedodovurCost`: " + vedodovurCost.Reference +
            ", but no bets were found. This is not supported; however it also should have been caught by a check in "
            "`VedodovurMachineBetScaler.GetEligibility(...)`, so something is likely wrong with the usage of this "
            "class.");
}

}

VedodovurMachineBetScaler::VedodovurMachineBetScaler(Model::User const& user, Options itsOptions)
    : userLevel(user.Level)
    , options(itsOptions) {}

IVedodovurMachineBetScaler::Eligibility
VedodovurMachineBetScaler::GetEligibility(Model::VedodovurCost const& vedodovurCost) const {
    if (!options.BetScalingEnabled || vedodovurCost.BetTiersReference.empty()) return Eligibility::Disabled;
    return userLevel < options.UnlockLevel ? Eligibility::EnabledButLocked : Eligibility::EnabledAndUnlocked;
}

VedodovurAvailableBetList VedodovurMachineBetScaler::GetAvailableBets(Model::VedodovurCost const& vedodovurCost,
                                                                      int numDrawsSoFar, int numCapsulesTotal,
                                                                      std::optional<unsigned> lastUsedBetIndex,
                                                                      float discountPercent) const {
    if (vedodovurCost.BetTiersReference.empty()) {
        ReportMissingBets(vedodovurCost);
        return {};
    }
    // Past the last capsule the last price holds: with 10 capsules, 12 draws so far ask for index
    // 9.
    auto const cost = vedodovurCost.GetCost(std::min(std::max(numDrawsSoFar, 0), numCapsulesTotal - 1));
    float const factor = discountPercent >= 0 && discountPercent <= 1 ? 1 - discountPercent : 1;

    VedodovurAvailableBetList available;
    int previous = 0;
    for (auto const& tier : vedodovurCost.BetTiers()) {
        int const asked = RoundToInt(factor * (tier->HardCurrencyCostMultiplier * static_cast<float>(cost.Amount)));
        // Keeps each price above the one before even where rounding levels them: 10, 10 and 9
        // become 10, 11 and 12. Since `previous` starts at 0, the first bet costs at least 1 even
        // at a full discount.
        previous = std::max(Clamped<int>(MathTools::RoundToCashDisplayFriendlyValue(asked)), previous + 1);
        available.Bets.push_back({tier,
                                  static_cast<unsigned>(available.Bets.size()),
                                  {cost.ItemReference, previous},
                                  tier->BonusMultiplierToDisplayOnBadge});
    }
    // Cutting the list to one bet leaves the selected index at its default of 0, which still fits.
    if (GetEligibility(vedodovurCost) == Eligibility::EnabledAndUnlocked)
        available.InitiallySelectedBetIndex = GetInitialBetIndex(lastUsedBetIndex, available.Bets.size());
    else
        available.Bets.resize(1);
    return available;
}

unsigned VedodovurMachineBetScaler::GetInitialBetIndex(std::optional<unsigned> lastUsedBetIndex,
                                                       std::size_t numTotalBets) const {
    // Expects at least one bet. With three bets the highest index is 2, so a remembered 4 becomes
    // 2; a default below 0 becomes 0.
    auto const highest = static_cast<unsigned>(numTotalBets - 1);
    if (options.RememberLastBet && lastUsedBetIndex) return std::min(*lastUsedBetIndex, highest);
    return std::min(static_cast<unsigned>(std::max(options.DefaultBetIndex, 0)), highest);
}
