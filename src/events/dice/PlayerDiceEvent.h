// The dice event that the player takes part in, and how far he has come along its path of rewards. There is one record,
// which the next event takes over; the progress is that of the live event.
#pragma once
#include "core/time/DateTime.h"
#include "events/EventFwd.h"
#include "events/dice/records/DiceEvent.h"

namespace Model {

struct PlayerDiceEvent {
    DiceEventStore::Row AssociatedDiceEvent;
    DateTime EnrollmentTime;
    DiceEventSourcesStore::Row SourceSegment; // what brings this player dice
    int RewardClaimProgress = 0;

    int AssociatedDiceEventMaxProgress() const { return AssociatedDiceEvent->MaxTierReward()->PointsThreshold; }
    bool IsAtMaxProgress() const { return RewardClaimProgress >= AssociatedDiceEventMaxProgress(); }
    std::shared_ptr<LiveDynamicEvent> DynamicEvent() const;
    // An event that begins once more needs a new enrolment. It may be over, or rest while its art loads.
    bool EnrolledInThisRun() const;
    bool EnrolledInActiveDiceEvent() const;
    // The dice that come with a purchase.
    int BonusDiceFor(Purchase const& purchase) const;
};

}

namespace PlayerDiceEventStore {

void Load(bool force = false);
void Unload();

// None before the first event, and while the data lacks the event.
std::optional<Model::PlayerDiceEvent> LastRecorded();
// The same, while his event runs.
std::optional<Model::PlayerDiceEvent> Running();
void Write(Model::PlayerDiceEvent const& player);
// Takes part from now on, or again.
void Begin(Model::PlayerDiceEvent const& player);

}
