/*
 * Works out how much coin amounts grow with the player's progress, and moves gift boxes up a
 * ranked list. The progress index feeds the factor for purchases, which in turn feeds the one for
 * LTO. Growth is exponential, with a divisor that says how many index steps make a doubling.
 */
#include "rewards/RewardScaler.h"

#include "core/numbers/Numbers.h"
#include "core/texts/StringExtensions.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/BetScaleUnlockPolicy.h"
#include "rewards/records/Item.h"
#include "shop/vip/VIPBenefitsHelper.h"

namespace RewardScaler {

int GetDefaultCurrencyScalingIndex() {
    auto const bet = ABTests::IsActive(ABTests::BET_SCALING) ? BetScaleUnlockPolicy::GetMaxUnlockedBet() : nullptr;
    // Without the test or an unlocked bet the stage decides, and an index below 0 counts as 0.
    return bet ? bet->BetIndex : std::max(0, StageUnlockHelper::GetUserLastUnlockedStageIndex());
}

int ScaleSoftCurrencyGeneric(int baseQuantity, int index, float scaleModifier) {
    // A base of 100 at index 6 with a modifier of 3 doubles twice and gives 400. The modifier must
    // not be 0.
    float const doublings = static_cast<float>(index) / scaleModifier;
    return ToInteger<int>(baseQuantity * std::exp2(static_cast<double>(doublings)));
}

float GetBaseSoftCurrencyScaleForPurchase() {
    int const start = SettingsStore::GetInt(Model::Settings::BASE_STAGE_INDEX_TO_START_SCALING);
    // The start index is a floor: with a start of 5, a player at index 3 gets the factor for 5.
    int const index = std::max(start, GetDefaultCurrencyScalingIndex());
    return std::exp2(static_cast<float>(index) /
                     SettingsStore::GetFloat(Model::Settings::SCALE_SOFT_CURRENCY_STAGE_DIVIDER));
}

float GetBaseSoftCurrencyScaleForLTO() {
    return GetBaseSoftCurrencyScaleForPurchase() * SettingsStore::GetFloat(Model::Settings::LTO_SOFT_CURRENCY_SCALE);
}

float VIPBonusScale() { return VIPBenefitsHelper::GetBonusCoinsFromShopMultiplier(); }

Model::ItemAmountWithData ScaleGiftboxBySteps(Model::ItemAmountWithData const& reward, unsigned steps) {
    if (ItemStore::TypeOf(reward.ItemReference) != Model::Item::Types::GiftBox) return reward;
    for (auto const setting :
         {Model::Settings::GIFTBOX_PRECEDENCE_CAMPAIGN_MODE, Model::Settings::GIFTBOX_PRECEDENCE_SHOP}) {
        std::string const precedence = SettingsStore::GetString(setting).value_or("");
        auto const boxes = StringExtensions::Split(precedence, '|');
        auto const place = static_cast<std::size_t>(std::ranges::find(boxes, reward.ItemReference) - boxes.begin());
        // Not in this list, so the next one is tried; a box that is in both follows the campaign
        // list.
        if (place == boxes.size()) continue;
        // The last box can't rise, so the reward comes back whole. A box that moves is built anew
        // from reference and amount alone.
        if (place + 1 == boxes.size()) return reward;
        // Steps past the end stop at the last box: in "a|b|c", b with 5 steps becomes c.
        return {std::string(boxes[std::min(place + steps, boxes.size() - 1)]), reward.Amount()};
    }
    return reward;
}

}
