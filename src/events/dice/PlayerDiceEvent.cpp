/*
 * Stores which dice event the player entered, when, and with which sources. The points themselves
 * are kept by the live event, so LastRecorded joins the record with reference data and live
 * progress, and Write splits them up again. Running narrows that to an event that is active now.
 * Load has to come first, as it brings in the reference stores along with the record.
 */
#include "events/dice/PlayerDiceEvent.h"

#include "core/time/DateTimeJson.h"
#include "data/local/Chapter.h"
#include "data/local/SinglePlayerRecord.h"
#include "data/local/Transaction.h"
#include "events/EventService.h"

namespace {

struct DiceRecord : SinglePlayerRecord<DiceRecord> {
    DiceRecord()
        : SinglePlayerRecord("player_dice_event") {}

    std::string AssociatedDiceEventReference;
    // Compared with the start of the live event to tell one run from the next.
    DateTime EnrollmentTime;
    std::string SourceSegmentReference;
};

}

template <> struct Describe<DiceRecord> {
    static constexpr std::string_view model = "player_dice_event";
    static constexpr FieldList fields{
        Field{"dice_event_reference", &DiceRecord::AssociatedDiceEventReference},
        Member<&DiceRecord::EnrollmentTime>,
        Member<&DiceRecord::SourceSegmentReference>,
    };
};

namespace Model {

std::shared_ptr<LiveDynamicEvent> PlayerDiceEvent::DynamicEvent() const {
    return EventService::GetDynamicEvent(AssociatedDiceEvent->DynamicEventReference);
}

// Enrolled at 10:00 in a run that began at 9:00, the player belongs to it. If the event starts
// anew at 12:00, the same record no longer counts.
bool PlayerDiceEvent::EnrolledInThisRun() const {
    auto const event = DynamicEvent();
    return AssociatedDiceEvent->Enabled && event && event->StartTime() <= EnrollmentTime;
}

bool PlayerDiceEvent::EnrolledInActiveDiceEvent() const {
    // The order matters: DynamicEvent may be empty, and EnrolledInThisRun rules that out before
    // IsActive is called.
    return EnrolledInThisRun() && SourceSegment->Segment.Enabled && DynamicEvent()->IsActive();
}

// Groups are tried in the order of the data, and the count of the first match is returned without
// adding up later ones.
int PlayerDiceEvent::BonusDiceFor(Purchase const& purchase) const {
    if (!EnrolledInActiveDiceEvent() || IsAtMaxProgress()) return 0;
    for (auto const& group : SourceSegment->DicePerPurchases)
        if (group.Contains(purchase)) return group.DiceCount;
    return 0;
}

}

namespace PlayerDiceEventStore {

void Load(bool force) {
    DiceEventStore::Load();
    DiceEventSourcesStore::Load();
    DiceRecord::Load(force);
}

void Unload() { DiceRecord::Unload(); }

std::optional<Model::PlayerDiceEvent> LastRecorded() {
    auto const record = DiceRecord::Instance();
    if (!record) return std::nullopt;
    Model::PlayerDiceEvent player{DiceEventStore::Get(record->AssociatedDiceEventReference), record->EnrollmentTime,
                                  DiceEventSourcesStore::Get(record->SourceSegmentReference)};
    // An event without rewards counts as none, since AssociatedDiceEventMaxProgress reads the last
    // tier without a check.
    if (!player.AssociatedDiceEvent || !player.SourceSegment || !player.AssociatedDiceEvent->MaxTierReward())
        return std::nullopt;
    auto const event = player.DynamicEvent();
    if (!event) return std::nullopt;
    // An event without progress yet starts at 0.
    player.RewardClaimProgress = event->HasProgress() ? event->Progress()->Progress : 0;
    return player;
}

std::optional<Model::PlayerDiceEvent> Running() {
    auto player = LastRecorded();
    if (player && !player->EnrolledInActiveDiceEvent()) player.reset();
    return player;
}

void Begin(Model::PlayerDiceEvent const& player) {
    Chapter const chapter("dice", {std::string(Describe<DiceRecord>::model)});
    // When Turn returns true, the record is read again by force and the enrolment passed in is not
    // written.
    if (chapter.Turn(DiceRecord::Instance()->AssociatedDiceEventReference, player.AssociatedDiceEvent->Reference))
        return DiceRecord::Load(true);
    Write(player);
}

// The live event must exist, as it does for a player from LastRecorded.
void Write(Model::PlayerDiceEvent const& player) {
    auto const record = DiceRecord::Instance();
    record->AssociatedDiceEventReference = player.AssociatedDiceEvent->Reference;
    record->EnrollmentTime = player.EnrollmentTime;
    record->SourceSegmentReference = player.SourceSegment->Reference;
    // Progress and record belong together, so they are committed as one.
    Com::Tarv::Sqlite::Transaction transaction;
    player.DynamicEvent()->Progress()->OverWriteProgressAndApply(player.RewardClaimProgress);
    record->Write();
    transaction.Commit();
}

}
