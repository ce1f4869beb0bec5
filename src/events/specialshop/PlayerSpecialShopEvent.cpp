/*
 * Keeps one local record of the player's enrolment, as references to an event and a segment plus a
 * time, and turns it into a player object by looking the references up in the shop tables.
 * LastRecorded does that lookup, and Running and RunningFor narrow its result by time and by
 * purchase. Load must come first, and Write replaces the enrolment before.
 */
#include "events/specialshop/PlayerSpecialShopEvent.h"

#include "core/time/DateTimeJson.h"
#include "data/local/SinglePlayerRecord.h"
#include "events/EventService.h"

namespace {

// Holds references and not rows, so each read looks them up in the tables as they are then.
struct SpecialShopRecord : SinglePlayerRecord<SpecialShopRecord> {
    SpecialShopRecord()
        : SinglePlayerRecord("player_special_shop_event") {}

    std::string AssociatedShopEventReference;
    DateTime EnrollmentTime;
    std::string LastSegmentReference;
};

}

template <> struct Describe<SpecialShopRecord> {
    static constexpr std::string_view model = "player_special_shop_event";
    static constexpr FieldList fields{
        Field{"special_shop_event_reference", &SpecialShopRecord::AssociatedShopEventReference},
        Member<&SpecialShopRecord::EnrollmentTime>,
        Field{"last_event_segment_reference", &SpecialShopRecord::LastSegmentReference},
    };
};

namespace Model {

// The shop event has no times of its own here; start, end and activity come from this live event,
// which may be absent.
std::shared_ptr<LiveDynamicEvent> PlayerSpecialShopEvent::DynamicEvent() const {
    return EventService::GetDynamicEvent(AssociatedShopEvent->DynamicEventReference);
}

SpecialShopEventBonusStore::Row PlayerSpecialShopEvent::Bonus() const {
    return SpecialShopEventBonusStore::Get(LastSegment->SpecialShopEventBonusReference);
}

// The start is compared with the enrolment so that a rerun doesn't count. Enrolled on day 3 of an
// event that began on day 1, the player takes part; when it starts again on day 10, 10 <= 3 fails.
bool PlayerSpecialShopEvent::EnrolledInActiveSpecialShopEvent() const {
    auto const event = DynamicEvent();
    return AssociatedShopEvent->Enabled && LastSegment->Enabled && event && event->IsActive() &&
           event->StartTime() <= EnrollmentTime;
}

// Asks neither for activity nor for the enabled flags, so it also holds after the end. With an
// event from day 1 to 5 and enrolment on day 3, day 4 gives true, days 2 and 6 false.
bool PlayerSpecialShopEvent::WasEnrolledAt(DateTime time) const {
    auto const event = DynamicEvent();
    return event && event->StartTime() <= EnrollmentTime && EnrollmentTime <= time && time <= event->EndTime();
}

}

namespace PlayerSpecialShopEventStore {

void Load(bool force) {
    SpecialShopEventStore::Load();
    SpecialShopEventSegmentStore::Load();
    SpecialShopEventBonusStore::Load();
    // The force flag reaches the player's record alone, not the three tables.
    SpecialShopRecord::Load(force);
}

void Unload() { SpecialShopRecord::Unload(); }

std::optional<Model::PlayerSpecialShopEvent> LastRecorded() {
    auto const record = SpecialShopRecord::Instance();
    if (!record) return std::nullopt;
    Model::PlayerSpecialShopEvent player{SpecialShopEventStore::Get(record->AssociatedShopEventReference),
                                         record->EnrollmentTime,
                                         SpecialShopEventSegmentStore::Get(record->LastSegmentReference)};
    // The order matters: Bonus reads through the segment and DynamicEvent through the shop event,
    // so both rows are checked before those calls.
    bool const known = player.AssociatedShopEvent && player.LastSegment && player.Bonus() && player.DynamicEvent();
    return known ? std::optional(player) : std::nullopt;
}

std::optional<Model::PlayerSpecialShopEvent> Running() {
    auto player = LastRecorded();
    if (player && !player->EnrolledInActiveSpecialShopEvent()) player.reset();
    return player;
}

std::optional<Model::PlayerSpecialShopEvent> RunningFor(Model::Purchase const& purchase, DateTime paidAt) {
    auto player = LastRecorded();
    // Either the event runs now, or it ran with the player enrolled when he paid.
    bool const takesPart = player && (player->EnrolledInActiveSpecialShopEvent() || player->WasEnrolledAt(paidAt));
    // When takesPart is false there may be no player, and the short circuit then keeps Bonus from
    // being called.
    if (!takesPart || !player->Bonus()->AffectsPurchase(purchase)) player.reset();
    return player;
}

// Overwrites the single record, so the former enrolment is gone. Both rows must be set, since
// their references are read here.
void Write(Model::PlayerSpecialShopEvent const& player) {
    auto const record = SpecialShopRecord::Instance();
    record->AssociatedShopEventReference = player.AssociatedShopEvent->Reference;
    record->EnrollmentTime = player.EnrollmentTime;
    record->LastSegmentReference = player.LastSegment->Reference;
    record->Write();
}

}
