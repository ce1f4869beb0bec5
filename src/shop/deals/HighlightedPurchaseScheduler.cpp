/*
 * Keeps, extends or replaces the player's set of daily deals. Schedule makes the whole decision
 * inside one transaction: a running set goes through KeepInStep, while an ended one either gives
 * way to a stored set or is put among the expired ones before a new draw. Both paths draw through
 * PickDeals, which leaves out what the set already has. Ends are whole periods counted from one
 * start date in the settings, so they do not depend on when a player last came.
 */
#include "shop/deals/HighlightedPurchaseScheduler.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Transaction.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "lobby/features/FeatureManager.h"
#include "player/User.h"
#include "shop/deals/DealRules.h"
#include "shop/deals/PlayerHighlightedPurchaseStore.h"

namespace Model::HighlightedPurchaseScheduler {
namespace {

HighlightedPurchaseList PickDeals(int count, HighlightedPurchaseList const& given) {
    HighlightedPurchasePicker const picker(DealRules::GetHighlightedPurchasePurchaseDependantRules(),
                                           DealRules::GetHighlightedPurchaseCombinationDependantRules());
    // A deal that is already in the set must not be drawn again: Add would skip it, and the place
    // would stay empty. Deals without a purchase are left out too.
    auto const lacking = HighlightedPurchaseStore::All([&](HighlightedPurchase const& deal) {
        return deal.PurchaseModel() &&
               std::ranges::none_of(given, [&](auto const& one) { return one->Reference == deal.Reference; });
    });
    // The result holds the given deals as well, which Add ignores because the set has them.
    return lacking.empty() ? given : picker.Pick(count, lacking, given);
}

// The end is worked out afresh from the begin date, so a changed start date or period shows up as
// an end that differs from the stored one.
bool HasFeatureScheduleChanged(PlayerHighlightedPurchases const& deals) {
    return GetNextRefreshDate(deals.HighlightBeginDate) != deals.HighlightEndDate;
}

// What was bought stays sold out.
void KeepInStep(PlayerHighlightedPurchases deals, DateTime now) {
    int const before = deals.HighlightCount();
    // With 3 places open and 2 deals in the set, one more is drawn.
    if (int const lacking = GetUnlockedSlotsCount() - before; lacking > 0)
        deals.Add(PickDeals(lacking, deals.HighlightedPurchases()));
    if (deals.HighlightCount() == before && !HasFeatureScheduleChanged(deals)) return;
    // The later begin date also makes the set count as unviewed again, since the last view now
    // lies before it.
    deals.HighlightBeginDate = now;
    deals.HighlightEndDate = GetNextRefreshDate(now);
    PlayerHighlightedPurchaseStore::WriteCurrentlyHighlightedPurchases(deals);
}

void RollOverHighlightedPurchases(DateTime now) {
    PlayerHighlightedPurchases deals{now, GetNextRefreshDate(now), {}};
    // With either condition off the set stays empty, and it is written only where it has to
    // replace a recorded one.
    if (ABTests::IsActive(ABTests::FEATURED_PURCHASE) && FeatureManager::IsAvailable("daily_deals"))
        deals.Add(PickDeals(GetUnlockedSlotsCount(), {}));
    if (deals.HighlightCount() > 0 || PlayerHighlightedPurchaseStore::HasLastRecordedHighlightedPurchase())
        PlayerHighlightedPurchaseStore::WriteCurrentlyHighlightedPurchases(deals);
}

}

void Schedule() {
    // A device's clock could be turned on for one gift after the other; and no rows are rows that failed to load.
    if (!QzoSystemTime::HasServerTime() || HighlightedPurchaseStore::Count() == 0) return;
    DateTime const now = QzoSystemTime::Now();
    // Each way out below commits, so the expired set and its successor are stored together.
    Com::Tarv::Sqlite::Transaction transaction;
    if (PlayerHighlightedPurchaseStore::HasLastRecordedHighlightedPurchase()) {
        auto current = PlayerHighlightedPurchaseStore::LastRecordedCurrentlyHighlightedPurchases();
        // A clock that was set back within the day brings no second set, with another gift.
        if (now < current.HighlightBeginDate && current.HighlightEndDate == GetNextRefreshDate(now)) {
            // Otherwise a set begun at 14:00 would not count as active at 10:00, and the code
            // below would replace it.
            current.HighlightBeginDate = now;
            PlayerHighlightedPurchaseStore::WriteCurrentlyHighlightedPurchases(current);
        }
        if (current.IsHighlightActiveDuring(now)) {
            KeepInStep(current, now);
            return transaction.Commit();
        }
        if (PlayerHighlightedPurchaseStore::GoOnWithDealsUntil(GetNextRefreshDate(now))) return transaction.Commit();
        PlayerHighlightedPurchaseStore::WriteExpiredHighlightedPurchases(current.HighlightedPurchases());
    }
    RollOverHighlightedPurchases(now);
    transaction.Commit();
}

// With a start at midnight and a period of 24 hours, 10:00 on the fourth day has 3 whole periods
// behind it and gives the midnight that ends that day. A time exactly on a boundary gives the
// following one.
DateTime GetNextRefreshDate(DateTime from) {
    DateTime const initialRefreshDate = SettingsStore::GetDateTime(Settings::DAILY_DEALS_GLOBAL_REFRESH_START_DATE);
    auto const past = (from - initialRefreshDate) / DealRules::RefreshPeriod();
    return initialRefreshDate + (past + 1) * DealRules::RefreshPeriod();
}

int GetUnlockedSlotsCount() {
    // Places that open at levels 1, 5 and 10 give 2 for a player at level 5.
    return static_cast<int>(HighlightedPurchaseSlotStore::All([](HighlightedPurchaseSlot const& slot) {
                                return slot.Enabled && slot.UnlockLevel <= Quizora::User->Level;
                            }).size());
}

}
