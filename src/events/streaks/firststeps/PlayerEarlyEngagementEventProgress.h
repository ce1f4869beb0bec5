// How far the player has come in one of his first events. There is one record, which the next event takes over.
#pragma once
#include "events/EventFwd.h"
#include "events/streaks/records/EarlyEngagementEvent.h"

namespace Model {

struct PlayerEarlyEngagementEventProgress {
    EarlyEngagementEventStore::Row AssociatedEvent;
    int CurrentProgress = 0;
    int LastClaimedRewardTier = 0;  // on the ladder, whose tier 0 has no reward
    bool SeenReminderModal = false; // since the player's data was loaded

    std::shared_ptr<LiveDynamicEvent> DynamicEvent() const;
    bool AssociatedEventIsRunning() const;
};

namespace PlayerEarlyEngagementEventProgressStore {

void Load(bool force = false);
void Unload();

// None before the first event, and while the data lacks the event.
std::optional<PlayerEarlyEngagementEventProgress> LastRecorded();
void Write(PlayerEarlyEngagementEventProgress const& progress);
// Takes part in that event from now on, or again.
void Begin(EarlyEngagementEventStore::Row const& event);
void MarkReminderModalAsSeen();

}

}
