/*
 * Keeps the player's one streak record and links it to the event data and the live events. Load
 * brings in the event and segment rows as well as the record, since LastRecorded turns the stored
 * reference into a row. Callers get a copy, change it and hand it back to Write.
 * InitializeMissingProgress looks for an active event and lets Begin take over the record for it.
 */
#include "events/streaks/PlayerGiftboxStreakEventProgress.h"

#include "core/time/DateTimeJson.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Chapter.h"
#include "data/local/SinglePlayerRecord.h"
#include "events/EventService.h"
#include "events/streaks/GiftboxStreakEventSegmentHandler.h"
#include "events/tiers/DynamicEventSegmentationHandler.h"

namespace {

// The stored form of the progress. It names its event by reference, where
// PlayerGiftboxStreakEventProgress holds the row itself.
struct StreakRecord : SinglePlayerRecord<StreakRecord> {
    StreakRecord()
        : SinglePlayerRecord("player_giftbox_streak_event") {}

    std::string EventReference;
    DateTime EnrollmentDate;
    int HighestReachedTierIndex = 0;
    int CurrentTierIndex = 0;
    bool PremiumTrackUnlocked = false;
};

}

template <> struct Describe<StreakRecord> {
    static constexpr std::string_view model = "player_giftbox_streak_event";
    static constexpr FieldList fields{
        Field{"giftbox_streak_event_reference", &StreakRecord::EventReference},
        Member<&StreakRecord::EnrollmentDate>,
        Member<&StreakRecord::HighestReachedTierIndex>,
        Member<&StreakRecord::CurrentTierIndex>,
        Member<&StreakRecord::PremiumTrackUnlocked>,
    };
};

namespace Model {

bool PlayerGiftboxStreakEventProgress::EnrolledInActiveGiftboxStreakEvent() const {
    auto const event = GiftboxStreakEvents::DynamicEvent(*AssociatedGiftBoxStreakEvent);
    // An enrolment older than the start belongs to an earlier run. Enrolled on day 3 in an event
    // that starts again on day 10, the player does not count as enrolled.
    return event && event->IsActive() && event->StartTime() <= EnrollmentTime;
}

namespace PlayerGiftboxStreakEventProgressStore {

void Load(bool force) {
    GiftBoxStreakEventStore::Load();
    GiftBoxStreakEventSegmentStore::Load();
    StreakRecord::Load(force);
}

void Unload() { StreakRecord::Unload(); }

std::optional<PlayerGiftboxStreakEventProgress> LastRecorded() {
    auto const record = StreakRecord::Instance();
    auto const event = record ? GiftBoxStreakEventStore::Get(record->EventReference) : nullptr;
    // No record and a reference without a row look the same to the caller.
    if (!event) return std::nullopt;
    return PlayerGiftboxStreakEventProgress{event, record->EnrollmentDate, record->HighestReachedTierIndex,
                                            record->CurrentTierIndex, record->PremiumTrackUnlocked};
}

// Replaces every stored field, so a caller who means to change one starts from LastRecorded().
void Write(PlayerGiftboxStreakEventProgress const& progress) {
    auto const record = StreakRecord::Instance();
    record->EventReference = progress.AssociatedGiftBoxStreakEvent->Reference;
    record->EnrollmentDate = progress.EnrollmentTime;
    record->HighestReachedTierIndex = progress.HighestReachedTierIndex;
    record->CurrentTierIndex = progress.CurrentTierIndex;
    record->PremiumTrackUnlocked = progress.PremiumTrackUnlocked;
    record->Write();
}

void Begin(GiftBoxStreakEventStore::Row const& event) {
    Chapter const chapter("giftbox_streak", {std::string(Describe<StreakRecord>::model)});
    // When Turn returns true the record is loaded again by force and not written, because the
    // Write below would reset its tiers.
    if (chapter.Turn(StreakRecord::Instance()->EventReference, event->Reference)) return StreakRecord::Load(true);
    // The fields not named here take their defaults: both tiers 0 and the premium track locked.
    Write({event, QzoSystemTime::Now()});
}

}

}

namespace GiftboxStreakEvents {

std::shared_ptr<LiveDynamicEvent> DynamicEvent(Event const& event) {
    return EventService::GetDynamicEvent(event.DynamicEventReference);
}

GiftBoxStreakEventStore::Row Of(LiveDynamicEvent const& event) {
    return GiftBoxStreakEventStore::Find(
        [&](Event const& row) { return row.DynamicEventReference == event.Reference(); });
}

GiftBoxStreakEventSegmentStore::Row PlayerCurrentSegment(Event const& event) {
    auto const live = DynamicEvent(event);
    if (!live) return nullptr;
    // Two steps: the segmentation handler gives the player's tier number for the live event, and
    // streakTiers finds the segment of that tier.
    return streakTiers.GetSegmentTierFromEvent(*live,
                                               DynamicEventSegmentationHandler::GetPlayerCurrentTierForEvent(*live));
}

void InitializeMissingProgress() {
    auto const progress = Model::PlayerGiftboxStreakEventProgressStore::LastRecorded();
    // A player who is already enrolled keeps his tiers, however often this is called.
    if (progress && progress->EnrolledInActiveGiftboxStreakEvent()) return;
    for (auto const& row : GiftBoxStreakEventStore::All())
        if (auto const event = DynamicEvent(*row); event && event->IsActive())
            return Model::PlayerGiftboxStreakEventProgressStore::Begin(row);
}

}
