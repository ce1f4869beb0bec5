// The special shop event that the player takes part in, and which of its bonuses is his. There is one record, which the
// next event takes over.
#pragma once
#include "core/time/DateTime.h"
#include "events/EventFwd.h"
#include "events/specialshop/records/SpecialShopEvent.h"

namespace Model {

struct PlayerSpecialShopEvent {
    SpecialShopEventStore::Row AssociatedShopEvent;
    DateTime EnrollmentTime;
    SpecialShopEventSegmentStore::Row LastSegment; // his until the event ends, whatever becomes of his statistics

    std::shared_ptr<LiveDynamicEvent> DynamicEvent() const;
    SpecialShopEventBonusStore::Row Bonus() const;
    // An event that begins once more needs a new enrolment.
    bool EnrolledInActiveSpecialShopEvent() const;
    bool WasEnrolledAt(DateTime time) const;
};

}

namespace PlayerSpecialShopEventStore {

void Load(bool force = false);
void Unload();

// None before the first event, and while the data lacks his.
std::optional<Model::PlayerSpecialShopEvent> LastRecorded();
// The same, while his event runs.
std::optional<Model::PlayerSpecialShopEvent> Running();
// The same, if it has a bonus on this purchase. Who paid while his event ran gets it also when the payment arrives
// later.
std::optional<Model::PlayerSpecialShopEvent> RunningFor(Model::Purchase const& purchase, DateTime paidAt = {});
void Write(Model::PlayerSpecialShopEvent const& player);

}
