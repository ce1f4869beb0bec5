/*
 * Follows a room's references to the rows it is made of, and works out the points it pays. Points
 * are set for each reward tier, scaled by how far the bet lies below the highest one, and then
 * spread evenly over the questions of that tier. The result depends on the current player as well
 * as on the arguments, since the highest bet or stage is looked up during the calculation.
 */
#include "lobby/stages/records/LockedStage.h"

#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/BetScaleUnlockPolicy.h"
#include "match/bets/HardCurrencyBet.h"
#include "match/records/QuestionTierValues.h"
#include "player/User.h"
#include "rewards/records/Item.h"
#include "shop/records/Purchase.h"

#include <cmath>

namespace Model {

std::shared_ptr<Stage const> LockedStage::LockedRoom() const { return StageStore::Get(LockedRoomReference); }

std::shared_ptr<LockedStageRewards const> LockedStage::LockedStageRewards() const {
    return LockedStageRewardsStore::Get(LockedStageRewardsReference);
}

std::shared_ptr<LockedStageConditions const> LockedStage::Conditions() const {
    return LockedStageConditionsStore::Get(ConditionsReference);
}

std::shared_ptr<LockedStagePremiumPurchase const> LockedStage::LockedStagePremiumPurchase() const {
    return LockedStagePremiumPurchaseStore::Get(LockedStagePremiumPurchaseReference);
}

std::shared_ptr<Purchase const> LockedStage::PremiumPurchase() const {
    auto const offer = LockedStagePremiumPurchase();
    return offer ? PurchaseStore::Get(offer->PremiumPurchaseReference) : nullptr;
}

// Only perks in the purchase count. It stays on sale while at least one of them is missing, and a
// purchase without perks is never offered.
bool LockedStage::CanPurchasePremium(User const& user) const {
    auto const purchase = PremiumPurchase();
    return purchase && std::ranges::any_of(purchase->Output, [&](ItemAmountWithData const& entry) {
               return ItemStore::TypeOf(entry.ItemReference) == Item::Types::Perk &&
                      user.ItemCount(entry.ItemReference) == 0;
           });
}

std::vector<float> LockedStage::GetCollectionPointValues(int userLevel, BetScale const* softCurrencyBet,
                                                         HardCurrencyBet const* hardCurrencyBet) const {
    auto const room = LockedRoom();
    auto const rewards = LockedStageRewards();
    std::vector<float> values;
    for (int last = 0; last < room->QuestionTierValues()->TierCount(); ++last) {
        auto const tier = std::ranges::find(room->RewardTiers, last, &RewardTier::QuestionTierIndex);
        // This question ends no reward tier; it gets its value when the tier that covers it is
        // reached.
        if (tier == room->RewardTiers.end()) continue;
        int const first = static_cast<int>(values.size());
        int const tierIndex = static_cast<int>(tier - room->RewardTiers.begin());
        // Tiers ending at questions 2 and 4 with 30 and 40 points give 10 to each of questions 0
        // to 2, then 20 to each of 3 and 4.
        float const share =
            rewards->PointsForTier(tierIndex, userLevel, softCurrencyBet) / static_cast<float>(last - first + 1);
        for (int index = first; index <= last; ++index)
            values.push_back(
                share * (hardCurrencyBet ? hardCurrencyBet->GetEventPointMultiplierForQuestionTier(index + 1) : 1));
    }
    return values;
}

// Throws when the rewards have no points for this reward tier, so their list must be as long as
// the room's.
float LockedStageRewards::PointsForTier(int rewardTierIndex, int userLevel, BetScale const* softCurrencyBet) const {
    return ApplyPointMultiplier(QuestionTierPoints.at(rewardTierIndex),
                                softCurrencyBet ? softCurrencyBet->BetIndex : -1, userLevel);
}

float LockedStageRewards::ApplyPointMultiplier(int points, int betIndex, int) {
    if (betIndex < 0) return static_cast<float>(points);
    auto const highestBet =
        ABTests::IsActive(ABTests::BET_SCALING) ? BetScaleUnlockPolicy::GetMaxUnlockedBet() : nullptr;
    int const highest = highestBet ? highestBet->BetIndex : StageUnlockHelper::GetUserLastUnlockedStageIndex();
    // One factor for each step below the highest: with a setting of 0.5, highest 4 and bet 2, 100
    // points become 25. The highest bet leaves them as they are.
    return static_cast<float>(points) * std::pow(SettingsStore::GetFloat(Model::Settings::COLLECTION_POINT_HUS_MOD),
                                                 static_cast<float>(highest - betIndex));
}

}
