#include "events/specialshop/records/SpecialShopEvent.h"

#include "core/chance/DataStructureTools.h"
#include "shop/records/Purchase.h"

namespace Model {

std::shared_ptr<SpecialShopEventSegment const> SpecialShopEvent::GetBestFittingSegment(PlayerStats const& stats) const {
    SpecialShopEventSegmentStore::Row best;
    for (auto const& reference : SpecialShopEventSegmentsReference) {
        auto const segment = SpecialShopEventSegmentStore::Get(reference);
        if (!segment || !segment->Enabled || (best && segment->Priority >= best->Priority)) continue;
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

float SpecialShopEventBonus::GenerateRandomBonusMultiplier() const {
    if (PercentagePools.empty()) return 0;
    OrderedMap<std::size_t, float> weights;
    for (std::size_t pool = 0; pool < PercentagePools.size(); ++pool)
        weights[pool] = static_cast<float>(PercentagePools[pool].Weight);
    auto const& pool = PercentagePools[DataStructureTools::ChooseByWeight(weights)];
    int const percent = Torvick::Rand().Next(pool.MinPercent, std::max(pool.MinPercent, pool.MaxPercent) + 1);
    return static_cast<float>(percent) / 100;
}

}
