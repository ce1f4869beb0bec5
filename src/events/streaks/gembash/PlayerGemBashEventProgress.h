// The gems that the player has spent in the gem rush in which he takes part, and which prizes he has claimed for them.
#pragma once
#include "events/EventFwd.h"
#include "events/streaks/records/GemBashEvent.h"

namespace Model {

struct PlayerGemBashEventProgress {
    GemBashEventStore::Row AssociatedGemBashEvent;
    DateTime EnrollmentTime;
    int GemSpendCount = 0;
    std::vector<bool> RewardTierClaimed; // one for each tier

    explicit PlayerGemBashEventProgress(GemBashEventStore::Row event, DateTime enrollment = {})
        : AssociatedGemBashEvent(std::move(event))
        , EnrollmentTime(enrollment)
        , RewardTierClaimed(AssociatedGemBashEvent->RewardTiers.size()) {}

    std::shared_ptr<LiveDynamicEvent> DynamicEvent() const;
    // An event that runs a second time has to be begun anew.
    bool EnrolledInActiveEvent() const;

    int GemsNeeded(int tier) const { return AssociatedGemBashEvent->RewardTiers[tier].GemRequirement - GemSpendCount; }
    bool IsClaimable(int tier) const { return !RewardTierClaimed[tier] && GemsNeeded(tier) <= 0; }
    // In ascending order.
    std::vector<int> UnclaimedTiers() const;
    bool HasClaimableReward() const;
    bool AreAllRewardsClaimed() const { return UnclaimedTiers().empty(); }
};

namespace PlayerGemBashEventProgressStore {

void Load(bool force = false);
void Unload();

// None before the first event, and when the data lacks the event.
std::optional<PlayerGemBashEventProgress> LastRecordedProgress();
void Write(PlayerGemBashEventProgress const& progress);
// Takes part in that event from now on, or again.
void Begin(GemBashEventStore::Row const& event);
void DeleteProgress();

}

}
