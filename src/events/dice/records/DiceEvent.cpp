/*
 * Answers questions about the path of rewards and the purchases that bring dice. The tiers may
 * come in any order, so each lookup compares thresholds.
 */
#include "events/dice/records/DiceEvent.h"

namespace Model {

DiceEventRewards const* DiceEvent::MaxTierReward() const {
    auto const last = std::ranges::max_element(Rewards, {}, &DiceEventRewards::PointsThreshold);
    return last == Rewards.end() ? nullptr : &*last;
}

// Only tiers strictly above the progress count: with 10, 30 and 20, a progress of 10 leads to 20.
DiceEventRewards const* DiceEvent::GetNextRewardTier(int progress) const {
    DiceEventRewards const* next = nullptr;
    for (auto const& tier : Rewards)
        if (tier.PointsThreshold > progress && (!next || tier.PointsThreshold < next->PointsThreshold)) next = &tier;
    return next;
}

std::vector<DiceEventRewards> DiceEvent::OrderedRewards() const {
    auto ordered = Rewards;
    std::ranges::stable_sort(ordered, {}, &DiceEventRewards::PointsThreshold);
    return ordered;
}

bool DicePerPurchases::Contains(Purchase const& purchase) const {
    return std::ranges::any_of(AffectedPurchases, [&](auto const& group) { return group.Contains(purchase); });
}

}
