// How far a streak of wins has carried the player in the event in which he takes part. There is one record, which the
// next event takes over.
#pragma once
#include "events/EventFwd.h"
#include "events/streaks/records/GiftBoxStreakEvent.h"

namespace Model {

struct PlayerGiftboxStreakEventProgress {
    GiftBoxStreakEventStore::Row AssociatedGiftBoxStreakEvent;
    DateTime EnrollmentTime;
    int HighestReachedTierIndex = 0;
    int CurrentTierIndex = 0;
    bool PremiumTrackUnlocked = false;

    // An event that runs a second time has to be begun anew.
    bool EnrolledInActiveGiftboxStreakEvent() const;
};

namespace PlayerGiftboxStreakEventProgressStore {

void Load(bool force = false);
void Unload();

// None before the first event, and when the data lacks the event.
std::optional<PlayerGiftboxStreakEventProgress> LastRecorded();
void Write(PlayerGiftboxStreakEventProgress const& progress);
// Takes part in that event from now on, or again.
void Begin(GiftBoxStreakEventStore::Row const& event);

}

}

namespace GiftboxStreakEvents {

using Event = Model::GiftBoxStreakEvent;

std::shared_ptr<LiveDynamicEvent> DynamicEvent(Event const& event);
GiftBoxStreakEventStore::Row Of(LiveDynamicEvent const& event);
// Which decides on the ladder; none when the data has none for the player.
GiftBoxStreakEventSegmentStore::Row PlayerCurrentSegment(Event const& event);

// The player begins the event that runs now.
void InitializeMissingProgress();

}
