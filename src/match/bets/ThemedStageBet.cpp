/*
 * Turns a bet step into a multiplier from the settings and applies it to costs, prizes and event
 * points. Coins are also doubled per unlocked stage, while points follow a power curve of their
 * own. The ladder is scaled in place, so a second pass over the same ladder would raise it again.
 */
#include "match/bets/ThemedStageBet.h"

#include "core/numbers/Numbers.h"
#include "data/settings/SettingsStore.h"
#include "events/flash/DiscountDaysEventService.h"
#include "lobby/stages/records/Stage.h"

#include <cmath>

namespace Game {

// The multiplier is read by the clamped index, so `index` must stay declared before it. The limit
// of 30 doublings lets any int amount fit into 64 bits when ModifiedCoinTierValue shifts it.
ThemedStageBet::ThemedStageBet(int betIndex, Model::Stage const& highestStage)
    : index(std::clamp(betIndex, MinIndex, MaxIndex))
    , multiplier(MultiplierForIndex(index))
    , stagesUnlocked(std::clamp(StageStore::GetIndex(highestStage.Reference), 0, 30)) {}

float ThemedStageBet::MultiplierForIndex(int index) {
    using Model::Settings;
    return SettingsStore::GetFloat(index == MaxIndex ? Settings::THEMED_STAGE_HIGH_BET
                                   : index == 1      ? Settings::THEMED_STAGE_MIDDLE_BET
                                                     : Settings::THEMED_STAGE_LOW_BET);
}

int ThemedStageBet::Multiplied(std::int64_t value) const {
    return ToInteger<int>(static_cast<float>(value) * multiplier);
}

int ThemedStageBet::ModifiedCoinTierValue(int value) const {
    // With three stages unlocked and a multiplier of 2, 100 coins become 100 * 8 * 2 = 1600.
    return Multiplied(std::int64_t{value} * (std::int64_t{1} << stagesUnlocked));
}

float ThemedStageBet::ModifiedPointsValue(float points) const {
    // A multiplier of 1 leaves the points alone. A base of 0.5 with a multiplier of 3 gives 0.5 to
    // the power of -2, four times the points.
    return points * std::pow(SettingsStore::GetFloat(Model::Settings::THEMED_POINT_EXP_BASE), 1 - multiplier);
}

ModeCost ThemedStageBet::GetCost(Model::Stage const& stage) const {
    auto const raised = [this](Model::ItemAmount const& cost) {
        return Model::ItemAmount{cost.ItemReference, ModifiedCoinTierValue(cost.Amount)};
    };
    // The discount is taken from the base cost before scaling.
    return {raised(DiscountDaysEventService::GetDiscountedCostIfApplicable(stage.BaseCost, stage, 0)),
            raised(stage.BaseCost)};
}

void ThemedStageBet::ScaleTierInfos(std::vector<Model::QuestionTierInfo>& ladder) const {
    ScaleTierInfoSoftCurrency(ladder);
    ScaleTierInfoCollectionPoints(ladder);
}

void ThemedStageBet::ScaleTierInfoSoftCurrency(std::vector<Model::QuestionTierInfo>& ladder) const {
    std::int64_t sum = 0;
    for (auto& rung : ladder) {
        rung.SoftCurrencyAmount = ModifiedCoinTierValue(rung.SoftCurrencyAmount);
        // Sums the amounts after rounding, so the total agrees with the rungs.
        rung.CumulativeSoftCurrencyAmount = Clamped<int>(sum += rung.SoftCurrencyAmount);
    }
}

void ThemedStageBet::ScaleTierInfoCollectionPoints(std::vector<Model::QuestionTierInfo>& ladder) const {
    std::map<std::string, std::int64_t> sums;
    for (auto& rung : ladder)
        for (auto& [event, points] : rung.CollectionPoints) {
            // Rounds up, so 2.1 points become 3; sums are kept per event.
            points.Amount = ToInteger<int>(std::ceil(ModifiedPointsValue(static_cast<float>(points.Amount))));
            points.Cumulative = Clamped<int>(sums[event] += points.Amount);
        }
}

}
