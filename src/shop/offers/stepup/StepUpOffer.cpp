/*
 * Resolves the references of a step-up offer into rows and works out which steps of its track cost
 * something. PaidMilestones walks the track with a simulated progress, so its result depends on
 * the offer's data alone and not on how far a player has come.
 */
#include "shop/records/StepUpOffer.h"

#include "core/collections/ListExtensions.h"

namespace Model {

std::shared_ptr<StepUpOfferSchedule const> StepUpOffer::Schedule() const {
    return StepUpOfferScheduleStore::Get(ScheduleReference);
}

std::vector<std::shared_ptr<StepUpOfferSegment const>> StepUpOffer::PurchasesAndRewardSegments() const {
    // A segment whose row is missing is dropped, so callers need no null check.
    return ListExtensions::WithoutNullElements(
        ListExtensions::Map(PurchasesAndRewardSegmentsReference,
                            [](std::string const& reference) { return StepUpOfferSegmentStore::Get(reference); }));
}

std::shared_ptr<StepUpOfferSegment const> StepUpOffer::SegmentedPurchasesAndRewards(PlayerStats const& stats) const {
    return Segment::GetBestFittingSegment(PurchasesAndRewardSegments(), &StepUpOfferSegment::Segment, stats);
}

std::shared_ptr<RewardTrack const> StepUpOfferSegment::RewardTrack() const {
    return RewardTrackStore::Get(RewardTrackReference);
}

// Each purchase brings the player so far that the next steps may be free. When all are used up, they begin again.
std::vector<std::pair<RewardTrackMilestone, std::shared_ptr<Purchase const>>>
StepUpOfferSegment::PaidMilestones(std::string_view progressGrantingItem) const {
    std::vector<std::shared_ptr<Purchase const>> sold;
    for (auto const& collection : Purchases)
        for (auto const& purchase : collection.Purchases()) sold.push_back(purchase);
    auto const track = RewardTrack();
    auto const* const last = track ? track->MaxOneTimeRewardTrackMilestone() : nullptr;
    // The check for an empty list also keeps the modulo below from dividing by zero.
    if (!last || sold.empty()) return {};

    std::vector<std::pair<RewardTrackMilestone, std::shared_ptr<Purchase const>>> paid;
    std::int64_t progress = track->InitialProgress;
    for (auto const& milestone : track->MilestonesBetween(0, last->Milestone)) {
        // Starting from 0, with steps 1 to 5 and with A and B sold for 2 points each: step 1 costs
        // A, 2 is free, 3 costs B, 4 is free, and 5 costs A again.
        if (milestone.Milestone <= progress) continue;
        auto const& purchase = sold[paid.size() % sold.size()];
        paid.emplace_back(milestone, purchase);
        // Only the progress item raises the count; a purchase without it leaves the next step paid
        // as well.
        for (auto const& entry : purchase->Output)
            if (entry.ItemReference == progressGrantingItem) progress += entry.Amount();
    }
    return paid;
}

}
