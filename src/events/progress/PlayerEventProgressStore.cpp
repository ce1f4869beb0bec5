/*
 * Shares a limited list of records among live events. Begin finds a slot through TakeSlot, clears
 * it for the new event and restores what was put aside for that event earlier. When the list is
 * full, the record that leaves is stored as JSON under its event's reference before its slot is
 * used again.
 */
#include "events/progress/PlayerEventProgressStore.h"

#include "core/collections/ListExtensions.h"
#include "core/numbers/Numbers.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Chapter.h"
#include "data/local/RecordList.h"
#include "data/local/Transaction.h"
#include "events/EventService.h"

namespace PlayerEventProgressStore {
namespace {

using Records = RecordList<Model::PlayerEventProgress>;

std::vector<Slot>& Slots() { return Records::All(); }

// Tries the size of the list first, then counts up from 0. With the keys 0, 1 and 3 the size 3 is
// taken, then 0 and 1, so the result is 2.
std::string UnusedKey() {
    auto const isTaken = [](std::string const& key) {
        return std::ranges::any_of(Slots(), [&](Slot const& slot) { return slot->Reference == key; });
    };
    std::string key = NumberText(Slots().size());
    for (int number = 0; isTaken(key); ++number) key = NumberText(number);
    return key;
}

Chapter const formerEvents("event_progress", {}, 50);
constexpr char const* contentKey = "progress";

// What has not begun, or is not in the data, may have come by a wrong clock and end after all that runs: it goes first.
auto OrderOfLeaving(Slot const& slot) {
    auto const event = EventService::GetEvent(slot->EventReference);
    bool const hasBegun = event && event->StartTime() <= QzoSystemTime::Now();
    // Pairs compare the flag first, and false sorts before true: an event that has not begun
    // leaves before one that has, even if it ends later. Among equals the earlier end leaves
    // first. The slot's own stored end serves when the event is not in the data.
    return std::pair(hasBegun, event ? event->EndTime() : slot->EventEndTime());
}

Slot TakeSlot() {
    // An empty event reference marks a free slot.
    if (auto free = Get("")) return free;
    if (std::ssize(Slots()) < MAX_ITEMS)
        return Slots().emplace_back(std::make_shared<Model::PlayerEventProgress>(UnusedKey()));
    Slot const slot = ListExtensions::MinItem(Slots(), OrderOfLeaving);
    // Has to happen before Begin calls SetNewEvent, which wipes the slot.
    formerEvents.PutAside(slot->EventReference, {{contentKey, ToJson(*slot)}});
    return slot;
}

}

void Load(bool force) { Records::Load(force); }
void Unload() { Records::Unload(); }
bool Loaded() { return Records::Loaded(); }
void Replace(std::vector<Slot> records) { Slots() = std::move(records); }
void Reset() { Slots().clear(); }
// The list is a copy, but its pointers lead to the same records, so changes to a record show in
// the store.
std::vector<Slot> All() { return Slots(); }

std::vector<std::string> AllActiveEventReferences() {
    std::vector<std::string> references;
    for (auto const& slot : Slots())
        if (auto const event = EventService::GetEvent(slot->EventReference); event && !event->IsExpired())
            references.push_back(slot->EventReference);
    return references;
}

Slot Get(std::string_view eventReference) {
    return ListExtensions::Find(Slots(), [&](Slot const& slot) { return slot->EventReference == eventReference; });
}

// Does not look for a slot the event already has, so call it only when Get finds none.
Slot Begin(std::string const& eventReference, DateTime end) {
    // Putting the old record aside, clearing the slot and restoring former progress are committed
    // together.
    Com::Tarv::Sqlite::Transaction transaction;
    Slot const slot = TakeSlot();
    slot->SetNewEvent(eventReference, end);
    if (auto const former = formerEvents.Take(eventReference)) {
        // Goes over the freshly cleared record, so it has to follow SetNewEvent. That call has
        // already written the slot, hence the second write.
        ReadJson(former->at(contentKey), *slot);
        slot->Write();
    }
    transaction.Commit();
    return slot;
}

}
