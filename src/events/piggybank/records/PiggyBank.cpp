/*
 * Follows a bank's references to its purchase, point sources and storage, and decides from them,
 * its dates and the test whether it is available. The storage methods weigh the player's points
 * against its limits and turn points into hard currency.
 */
#include "events/piggybank/records/PiggyBank.h"

#include "core/time/QzoSystemTime.h"
#include "data/settings/ABTests.h"
#include "player/User.h"
#include "rewards/records/Item.h"
#include "shop/records/Purchase.h"

namespace Model {

std::shared_ptr<Purchase const> PiggyBank::PurchaseModel() const { return PurchaseStore::Get(PurchaseModelReference); }

std::shared_ptr<PiggyBankSources const> PiggyBank::PointSources() const {
    return PiggyBankSourcesStore::Get(PointSourcesReference);
}

std::shared_ptr<PiggyBankStorage const> PiggyBank::PointStorage() const {
    return PiggyBankStorageStore::Get(PointStorageReference);
}

bool PiggyBank::IsAvailableForeverOnceStarted() const {
    // Without the test, an end no later than the start means no end, as when only StartTime is
    // set.
    return ABTests::IsActive(ABTests::PIGGY_BANK_EXPIRE) ? ExpirationHours == 0 : EndTime <= StartTime;
}

bool PiggyBank::IsAvailable() const {
    if (!Enabled || !PurchaseModel() || !PointSources() || !PointStorage()) return false;
    // Under the test only banks without dates pass, so the clock is not asked.
    if (ABTests::IsActive(ABTests::PIGGY_BANK_EXPIRE)) return !IsGloballyScheduledBank();
    DateTime const now = QzoSystemTime::Now();
    return IsGloballyScheduledBank() && StartTime <= now && (IsAvailableForeverOnceStarted() || now <= EndTime);
}

static std::int64_t PointsOf(User const& user) { return user.ItemCount(ItemStore::PIGGY_BANK_POINTS); }

bool PiggyBankStorage::CanPurchase(User const& user) const { return PointsOf(user) >= PointsRequiredToUse; }
bool PiggyBankStorage::UserReachedMaxPoints(User const& user) const { return PointsOf(user) >= PointsTilOverflow; }

std::int64_t PiggyBankStorage::PiggyBankPointsInEquivalentHardCurrencyValue(std::int64_t points) const {
    // Whole division drops the rest: 250 points at a rate of 100 give 2. A rate of 0 counts as 1,
    // so that nothing is divided by zero.
    return points / std::max(PointsToHardCurrencyExchangeRate, 1);
}

}
