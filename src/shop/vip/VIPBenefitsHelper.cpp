/*
 * Looks up the first active benefit of a type and reads its number, or falls back to what a player
 * without it gets. Each lookup checks the membership again through VIPHelper, so even these plain
 * reads can store a lapse and raise OnVipStatusChanged.
 */
#include "shop/vip/VIPBenefitsHelper.h"

#include "core/collections/ListExtensions.h"
#include "events/giftboxes/free/MoneyPot.h"
#include "shop/vip/VIPHelper.h"

namespace VIPBenefitsHelper {

VIPBenefitStore::Row GetActiveBenefit(Types type) {
    return ListExtensions::Find(VIPHelper::GetActiveBenefits(),
                                [&](auto const& benefit) { return benefit->Type == type; });
}

int GetFreeBoxInterval() {
    auto const benefit = GetActiveBenefit(Types::FasterFreeBox);
    return benefit ? benefit->FasterFreeBoxIntervalMins : Model::MoneyPot::IntervalInMinutesNotIncludingAnySpeedUps();
}

int GetNumberOfBonusCardsInShopBoxes() {
    auto const benefit = GetActiveBenefit(Types::BonusCardsInShopBoxes);
    return benefit ? benefit->BonusCardsInShopBoxesAmount : 0;
}

float GetBonusCoinsFromShopMultiplier() {
    auto const benefit = GetActiveBenefit(Types::BonusCoinsFromShop);
    return benefit ? benefit->BonusCoinsFromShopMultiplier : 0;
}

}
