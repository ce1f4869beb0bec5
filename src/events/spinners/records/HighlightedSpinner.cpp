/*
 * Picks the variants of tickets and prizes that fit a player, tells whether a wheel is open to
 * him, and works out what a spin is worth on average. Rows name each other by reference, so each
 * lookup goes through the stores at the time of the call.
 */
#include "events/spinners/records/HighlightedSpinner.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "data/settings/SettingsStore.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "shop/records/Purchase.h"
#include "shop/store/StoreItemHelper.h"

namespace Model {

template <class Store>
static typename Store::Row BestOf(std::vector<std::string> references, PlayerStats const& stats) {
    // References without a row are dropped here, because the selector below dereferences each row
    // it is given.
    auto const rows = ListExtensions::WithoutNullElements(
        ListExtensions::Map(references, [](std::string const& reference) { return Store::Get(reference); }));
    return Segment::GetBestFittingSegment(
        rows, [](auto const& row) -> Segment const& { return row->Segment; }, stats);
}

HighlightedSpinnerTicketSourceStore::Row HighlightedSpinner::UserSegmentedTicketSource(PlayerStats const& stats) const {
    return BestOf<HighlightedSpinnerTicketSourceStore>(TicketSourcesReference, stats);
}

HighlightedSpinnerRewardsStore::Row HighlightedSpinner::UserSegmentedRewards(PlayerStats const& stats) const {
    return BestOf<HighlightedSpinnerRewardsStore>(RewardSegmentsReference, stats);
}

// The player is checked before his level is read, so without one no wheel is open.
bool HighlightedSpinner::IsEligible() const {
    return Enabled && Quizora::User &&
           Quizora::User->Level >= SettingsStore::GetInt(Settings::DAILY_SPINNER_UNLOCK_LEVEL);
}

std::shared_ptr<Purchase const> HighlightedSpinnerTicketSource::PayToSpin() const {
    return PayToSpinReference ? PurchaseStore::Get(*PayToSpinReference) : nullptr;
}

// The mean is weighted by slice. Slices worth 10 gems at weight 3 and 50 gems at weight 1 give (30
// + 50) / 4 = 20. Without weights the result is 0, which avoids a division by zero.
float HighlightedSpinnerRewards::AverageHardCurrencyValuedReward() const {
    float total = 0;
    int weights = 0;
    for (auto const& slice : Rewards) {
        total += StoreItemHelper::GetEquivalentHardCurrencyValue(slice.Rewards.ItemAmount()) *
                 static_cast<float>(slice.Weight);
        weights += slice.Weight;
    }
    return weights > 0 ? total / static_cast<float>(weights) : 0;
}

}
