// The player on his way up a step-up offer. It is a value: change it, then write it to the store.
#pragma once
#include "rewards/tracks/PlayerRewardTrack.h"
#include "shop/records/StepUpOffer.h"

namespace Model {

struct PlayerStepUpOffer {
    StepUpOfferStore::Row StepUpOffer;
    StepUpOfferSegmentStore::Row Segment;
    DateTime OfferBeginDate;
    DateTime OfferEndDate;
    PlayerRewardTrack RewardTrack; // its claimed rewards are steps, counted from 1

    TimeSpan TimeUntilExpiry(DateTime now) const { return OfferEndDate - now; }
    bool HasExpired(DateTime now) const { return TimeUntilExpiry(now) <= TimeSpan::zero(); }
    // Every step is claimed.
    bool IsFinished() const { return !NextStep(); }

    auto PaidMilestones() const { return Segment->PaidMilestones(StepUpOffer->ProgressGrantingItemReference); }
    // The one that the player may take now: for the price of its purchase, if it has one, or for nothing.
    std::optional<RewardTrackMilestone> NextStep() const;
    std::shared_ptr<Purchase const> PurchaseFor(RewardTrackMilestone const& step) const;
};

}
