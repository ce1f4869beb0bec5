/*
 * Keeps the player's one record of his first events and joins it to the event rows and the live
 * events. LastRecorded hands out a copy with the row looked up, and Write puts a changed copy
 * back. Begin gives the record to another event. The reminder flag travels with the rest but lives
 * in memory alone.
 */
#include "events/streaks/firststeps/PlayerEarlyEngagementEventProgress.h"

#include "data/local/Chapter.h"
#include "data/local/SinglePlayerRecord.h"
#include "events/EventService.h"
#include "lobby/tutorial/FtueEventScheduler.h"

namespace {

struct EarlyEngagementRecord : SinglePlayerRecord<EarlyEngagementRecord> {
    EarlyEngagementRecord()
        : SinglePlayerRecord("player_early_engagement_event") {}

    std::string EventReference;
    int CurrentProgress = 0;
    int LastClaimedRewardTier = 0;
    bool SeenReminderModal = false; // not stored
};

}

template <> struct Describe<EarlyEngagementRecord> {
    static constexpr std::string_view model = "player_early_engagement_event";
    static constexpr FieldList fields{
        Field{"early_engagement_event_reference", &EarlyEngagementRecord::EventReference},
        Member<&EarlyEngagementRecord::CurrentProgress>,
        Member<&EarlyEngagementRecord::LastClaimedRewardTier>,
    };
};

namespace Model {

std::shared_ptr<LiveDynamicEvent> PlayerEarlyEngagementEventProgress::DynamicEvent() const {
    return EventService::GetDynamicEvent(AssociatedEvent->DynamicEventReference);
}

bool PlayerEarlyEngagementEventProgress::AssociatedEventIsRunning() const {
    auto const event = DynamicEvent();
    // Being active is not enough: the scheduler must have started the event for this player too.
    return event && FtueEventScheduler::ContainsStartedFTUEEvent(event->Reference()) && event->IsActive();
}

namespace PlayerEarlyEngagementEventProgressStore {

void Load(bool force) {
    EarlyEngagementEventStore::Load();
    EarlyEngagementRecord::Load(force);
}

void Unload() { EarlyEngagementRecord::Unload(); }

std::optional<PlayerEarlyEngagementEventProgress> LastRecorded() {
    auto const record = EarlyEngagementRecord::Instance();
    auto const event = record ? EarlyEngagementEventStore::Get(record->EventReference) : nullptr;
    // Nothing is erased when the row is missing, so the progress shows again once the data has the
    // event.
    if (!event) return std::nullopt;
    return PlayerEarlyEngagementEventProgress{event, record->CurrentProgress, record->LastClaimedRewardTier,
                                              record->SeenReminderModal};
}

void Write(PlayerEarlyEngagementEventProgress const& progress) {
    auto const record = EarlyEngagementRecord::Instance();
    record->EventReference = progress.AssociatedEvent->Reference;
    record->CurrentProgress = progress.CurrentProgress;
    record->LastClaimedRewardTier = progress.LastClaimedRewardTier;
    // Copied although it is not stored, so that writing back new points does not lose or invent a
    // seen reminder.
    record->SeenReminderModal = progress.SeenReminderModal;
    record->Write();
}

void Begin(EarlyEngagementEventStore::Row const& event) {
    Chapter const chapter("first_steps", {std::string(Describe<EarlyEngagementRecord>::model)});
    // When Turn returns true the record is loaded again, as the Write below would set points and
    // claimed tier to 0.
    if (chapter.Turn(EarlyEngagementRecord::Instance()->EventReference, event->Reference))
        return EarlyEngagementRecord::Load(true);
    // Marked as seen from the start, so a newly begun event brings no reminder before the data is
    // next loaded.
    Write({.AssociatedEvent = event, .SeenReminderModal = true});
}

// Sets the flag in memory without a Write, as no stored field changes.
void MarkReminderModalAsSeen() { EarlyEngagementRecord::Instance()->SeenReminderModal = true; }

}

}
