/*
 * Decides which segment of a special shop event a player belongs to, what range of bonus he is
 * told of, and what bonus he draws. The ranges are scaled to the part of a purchase that is not
 * VIP bonus, while the drawn multiplier is not: whoever shows it has to scale it likewise.
 */
#include "events/specialshop/records/SpecialShopEvent.h"

#include "core/chance/DataStructureTools.h"
#include "shop/records/Purchase.h"

namespace Model {

std::shared_ptr<SpecialShopEventSegment const> SpecialShopEvent::GetBestFittingSegment(PlayerStats const& stats) const {
    SpecialShopEventSegmentStore::Row best;
    for (auto const& reference : SpecialShopEventSegmentsReference) {
        auto const segment = SpecialShopEventSegmentStore::Get(reference);
        // Equal priorities keep the one listed first: of fitting segments with 3, 1 and 1 the
        // second wins.
        if (!segment || !segment->Enabled || (best && segment->Priority >= best->Priority)) continue;
        // A segment without criteria fits every player.
        if (std::ranges::all_of(segment->SegmentCriteria,
                                [&](auto const& criteria) { return criteria.FulfillsCriteria(stats); }))
            best = segment;
    }
    return best;
}

bool SpecialShopEventBonus::AffectsPurchase(Purchase const& purchase) const {
    return ListExtensions::Contains(PurchasesReference, purchase.Reference);
}

int SpecialShopEventBonus::MinPoolPercent() const {
    return ListExtensions::Min(PercentagePools, &SpecialShopEventPools::MinPercent, MaxPoolPercent());
}

int SpecialShopEventBonus::MaxPoolPercent() const {
    return ListExtensions::Max(PercentagePools, &SpecialShopEventPools::MaxPercent, 0);
}

std::pair<int, int> SpecialShopEventBonus::PercentRangeOf(Purchase const& purchase) const {
    float const share = purchase.ShareWithoutVIPBonus();
    // Pools from 10 to 25 percent and a share of 0.8 give 8 to 20.
    return {RoundToInt(share * static_cast<float>(MinPoolPercent())),
            RoundToInt(share * static_cast<float>(MaxPoolPercent()))};
}

std::pair<int, int> SpecialShopEventBonus::PercentRangeOfAll() const {
    // Starts from the opposite ends, so that the first purchase sets both. With pools from 10 to
    // 25 and shares of 1 and 0.8 the range goes from 10-25 to 8-25.
    std::pair range(MaxPoolPercent(), 0);
    for (auto const& reference : PurchasesReference)
        if (auto const purchase = PurchaseStore::Get(reference)) {
            auto const [least, most] = PercentRangeOf(*purchase);
            range = {std::min(range.first, least), std::max(range.second, most)};
        }
    return range;
}

float SpecialShopEventBonus::GenerateRandomBonusMultiplier() const {
    if (PercentagePools.empty()) return 0;
    // Keyed by position, so the drawn key leads straight back to its pool.
    OrderedMap<std::size_t, float> weights;
    for (std::size_t pool = 0; pool < PercentagePools.size(); ++pool)
        weights[pool] = static_cast<float>(PercentagePools[pool].Weight);
    auto const& pool = PercentagePools[DataStructureTools::ChooseByWeight(weights)];
    // The upper bound of Next is left out, hence the + 1. A maximum below the minimum counts as
    // the minimum: 20 to 10 draws 20.
    int const percent = Torvick::Rand().Next(pool.MinPercent, std::max(pool.MinPercent, pool.MaxPercent) + 1);
    return static_cast<float>(percent) / 100;
}

}
