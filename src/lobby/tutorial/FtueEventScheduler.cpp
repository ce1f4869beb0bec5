/*
 * Applies the player's own start times to the first events and opens them group by group. Load
 * reads the record of starts, and the rest works on that copy; changes go through StoreStart,
 * which also writes them. Update first moves the started events to their stored times, stops if
 * one still runs, and otherwise starts the open events with the lowest order. When none waits, a
 * marker entry in the same record ends the work.
 */
#include "lobby/tutorial/FtueEventScheduler.h"

#include "core/collections/ListExtensions.h"
#include "core/time/DateTimeJson.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/Chapter.h"
#include "data/local/PlayerDataDictionary.h"
#include "data/local/StoredDate.h"
#include "engine/frame/RunState.h"
#include "events/EventService.h"
#include "events/IEvent.h"
#include "lobby/features/records/Feature.h"

namespace FtueEventScheduler {
namespace {

constexpr char const* RECORD_REFERENCE = "started_events";
constexpr char const* ALL_COMPLETE_EVENT_MARKER = "all_complete";
constexpr DateTime notStarted{};

struct Schedule {
    std::shared_ptr<PlayerDataDictionary<DateTime>> eventStartDates;
};

auto& EventStartDates() { return RunState<Schedule>().eventStartDates; }

Chapter const& DatesOfStart() {
    static Chapter const chapter("first_events", {std::string(Describe<PlayerDataDictionary<DateTime>>::model) +
                                                  PlayerData::MODEL_REFERENCE_SEPARATOR + RECORD_REFERENCE});
    return chapter;
}

DateTime NewestStart() {
    DateTime newest;
    for (auto const& [reference, start] : *EventStartDates()) newest = std::max(newest, start);
    return newest;
}

// Needs a loaded record. When two events of a group start at 14:00 and the newest entry is from
// yesterday, the first one calls PutAside before the record changes; the second is no newer than
// the newest and doesn't.
void StoreStart(std::string const& reference, DateTime start) {
    DateTime const newest = NewestStart();
    if (newest != notStarted && start > newest) DatesOfStart().PutAside(TimeTools::StringFromDate(newest));
    EventStartDates()->Set(reference, start);
    EventStartDates()->Write();
}

// An event whose feature is off or whose criteria fail doesn't count as waiting and can't hold up
// completion, unlike one that StartNextGroup finds locked.
bool IsWaiting(IEvent const& event) {
    auto const feature = event.Feature();
    return (!feature || (feature->Enabled && feature->FilterCriteriaMet())) &&
           !ContainsStartedFTUEEvent(event.Reference());
}

void StartNextGroup(Events waiting) {
    std::erase_if(waiting, [](auto const& event) {
        return event->IsFeatureLocked() || event->IsLockedByEventSpecificFeatureFilters();
    });
    if (waiting.empty()) return;
    // With open events of the orders 2, 2 and 3, both of order 2 start now and the third has to
    // wait for another round.
    int const first = std::ranges::min(waiting, {}, &IEvent::FtueOrder)->FtueOrder();
    for (auto const& event : waiting)
        if (event->FtueOrder() == first) ForceEventStartNow(*event);
}

}

void Load(bool force) {
    if (Loaded() && !force) return;
    EventStartDates() = PlayerDataDictionary<DateTime>::ReadOrCreate(RECORD_REFERENCE);
    if (QzoSystemTime::HasServerTime() && NewestStart() != notStarted && DatesOfStart().FollowClock(NewestStart()))
        EventStartDates() = PlayerDataDictionary<DateTime>::ReadOrCreate(RECORD_REFERENCE);
}

void Unload() { EventStartDates() = nullptr; }
bool Loaded() { return EventStartDates() != nullptr; }

void Update() {
    if (!Loaded() || IsAllComplete()) return;
    // Comes before the question of what is in progress, so that IsExpired is asked of events that
    // have the player's own times.
    for (auto const& event : AllStartedEvents())
        OverrideEventStartTime(*event, EventStartDates()->Get(event->Reference()));
    if (HasFTUEEventInProgress() || !QzoSystemTime::HasServerTime()) return;
    Events waiting = EventService::GetAllFTUEEvents();
    std::erase_if(waiting, [](auto const& event) { return !IsWaiting(*event); });
    if (waiting.empty()) return CompleteAllFTUEEvents();
    StartNextGroup(std::move(waiting));
}

bool IsAllComplete() { return ContainsStartedFTUEEvent(ALL_COMPLETE_EVENT_MARKER); }

void SetAllComplete(bool complete) {
    StoreStart(ALL_COMPLETE_EVENT_MARKER, complete ? QzoSystemTime::Now() : notStarted);
}

bool HasFTUEEventInProgress() { return !AllFTUEEventsInProgress().empty(); }

Events AllFTUEEventsInProgress() {
    Events events = AllStartedEvents();
    std::erase_if(events, [](auto const& event) { return event->IsExpired(); });
    return events;
}

Events AllStartedEvents() {
    return ListExtensions::WithoutNullElements(
        ListExtensions::Map(AllStartedEventReferences(), EventService::GetEvent));
}

std::vector<std::string> AllStartedEventReferences() {
    std::vector<std::string> references;
    if (Loaded())
        for (auto const& [reference, start] : *EventStartDates())
            if (PastOrNever(start) == start) references.push_back(reference);
    return references;
}

// What a clock that ran ahead has started is yet to start.
bool ContainsStartedFTUEEvent(std::string const& reference) {
    auto const* start = Loaded() ? EventStartDates()->TryGetValue(reference) : nullptr;
    // A reset entry holds notStarted itself, so it stays below the margin and reads as not
    // started.
    return start && PastOrNever(*start) > notStarted + 24h;
}

void ForceEventStartNow(IEvent& event) {
    OverrideEventStartTime(event, DateTimeExtensions::Floor(QzoSystemTime::Now(), 1h));
    StoreStart(event.Reference(), event.StartTime());
}

void OverrideEventStartTime(IEvent& event, DateTime start) {
    // The end goes first because the length comes from the old start: an event from 10 to 12 that
    // moves to 14 ends at 16.
    event.SetEndTime(start + (event.EndTime() - event.StartTime()));
    event.SetStartTime(start);
}

void OverrideEventEndTime(IEvent& event, DateTime end) {
    OverrideEventStartTime(event, end - (event.EndTime() - event.StartTime()));
}

void ResetStartedFTUEEvent(std::string const& reference) {
    if (EventStartDates()->ContainsKey(reference)) StoreStart(reference, notStarted);
}

// Goes through a separate list, so the record may change meanwhile. The completion marker is an
// entry like the others and is reset with them, which lets Update work again.
void ResetAllStartedFTUEEvents() {
    for (std::string const& reference : AllStartedEventReferences()) ResetStartedFTUEEvent(reference);
}

void CompleteFTUEEvent(std::string const& reference) {
    auto const event = EventService::GetEvent(reference);
    if (!event || event->IsExpired()) return;
    // An event of two hours that is completed at 15:00 is stored as started at 13:00, so the next
    // Update gets the same end from the record.
    OverrideEventEndTime(*event, QzoSystemTime::Now());
    StoreStart(reference, event->StartTime());
}

}
