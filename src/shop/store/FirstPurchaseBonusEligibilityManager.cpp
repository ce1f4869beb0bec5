/*
 * Joins two conditions for the bonus: a flag that only UpdateABTestStatus changes, and the
 * player's store, which knows whether the bonus for that purchase is left. Until the first update
 * nothing is offered.
 */
#include "shop/store/FirstPurchaseBonusEligibilityManager.h"

#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "shop/records/Purchase.h"
#include "shop/store/PlayerFirstPurchaseBonusStore.h"

void FirstPurchaseBonusEligibilityManager::UpdateABTestStatus() {
    offered = SettingsStore::Loaded() && ABTests::IsActive(ABTests::FIRST_TIME_2X_HC);
}

bool FirstPurchaseBonusEligibilityManager::GetEligibilityForBonus(std::string const& purchaseReference) const {
    auto const* bonuses = Model::PlayerFirstPurchaseBonusStore::Instance();
    return offered && bonuses && bonuses->BonusAvailableForPurchase(purchaseReference);
}

void FirstPurchaseBonusEligibilityManager::RecordPurchased(Model::Purchase const& purchase) {
    auto* bonuses = Model::PlayerFirstPurchaseBonusStore::Instance();
    // A purchase made without a multiplier leaves the bonus unclaimed.
    if (bonuses && purchase.FirstPurchaseMultiplier > 0) bonuses->ClaimBonusForPurchase(purchase.Reference);
}
