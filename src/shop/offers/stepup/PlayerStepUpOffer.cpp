/*
 * Answers which step follows the claimed ones and which purchase, if there is one, pays for it.
 */
#include "shop/offers/stepup/PlayerStepUpOffer.h"

namespace Model {

std::optional<RewardTrackMilestone> PlayerStepUpOffer::NextStep() const {
    return RewardTrack.RewardTrack->NextMilestoneFrom(RewardTrack.RewardsClaimed);
}

// What lies within the progress is paid for.
std::shared_ptr<Purchase const> PlayerStepUpOffer::PurchaseFor(RewardTrackMilestone const& step) const {
    // With progress 4, step 4 is free, and step 5 is looked up among the paid ones.
    if (std::cmp_less_equal(step.Milestone, RewardTrack.ProgressMade)) return nullptr;
    for (auto const& [milestone, purchase] : PaidMilestones())
        if (milestone == step) return purchase;
    return nullptr;
}

}
