/*
 * Implements the tier record and its store once, as templates for both families of live events. A
 * record changes its fields and writes itself, and the store searches, extends and trims the
 * RecordList of its record type. The bodies stand in a source file, so other files can link only
 * to the instantiations at the end; a further family needs its own pair there.
 */
#include "events/tiers/PlayerEventTier.h"

#include "core/collections/ListExtensions.h"
#include "core/diagnostics/Log.h"
#include "events/EventService.h"
#include "events/collection/PlayerCollectionEventSegmentation.h"
#include "events/tiers/PlayerDynamicEventSegmentation.h"

template <class Record, class Event, class Kind>
std::shared_ptr<Event> PlayerEventTier<Record, Event, Kind>::CurEvent() const {
    // The cast gives null when no event is found, and also when the reference leads to an event of
    // another type than Event.
    return std::dynamic_pointer_cast<Event>(EventService::GetEvent(CurrentEventReference));
}

template <class Record, class Event, class Kind> bool PlayerEventTier<Record, Event, Kind>::CurEventIsExpired() const {
    auto const event = CurEvent();
    return event && event->IsExpired();
}

template <class Record, class Event, class Kind>
void PlayerEventTier<Record, Event, Kind>::UpdateSuccessFailStreak(EventResult result) {
    switch (result) {
    // A streak counts in one direction only. After two successes it is 2; a failure then gives
    // min(2, 0) - 1 = -1, not 1, and a second failure gives -2.
    case EventResult::Success: return UpdateToNewStreak(std::max(CurrentSuccessFailStreak, 0) + 1);
    case EventResult::Failure: return UpdateToNewStreak(std::min(CurrentSuccessFailStreak, 0) - 1);
    case EventResult::Remain: return UpdateToNewStreak(0);
    }
}

template <class Record, class Event, class Kind>
void PlayerEventTier<Record, Event, Kind>::UpdateToNewStreak(int streak) {
    CurrentSuccessFailStreak = streak;
    // This write also saves what callers set just before: UpdateToNewTier its tier, and
    // CreateNewSegmentation the whole new record. Fields assigned after the call would miss it.
    this->Write();
}

template <class Record, class Event, class Kind>
void PlayerEventTier<Record, Event, Kind>::UpdateToNewTier(int tierNumber) {
    TierNumber = tierNumber;
    UpdateToNewStreak(0);
}

template <class Record, class Event, class Kind> void PlayerEventTier<Record, Event, Kind>::ClearCurEventReference() {
    CurrentEventReference.clear();
    this->Write();
}

template <class Record, class Event, class Kind>
void PlayerEventTier<Record, Event, Kind>::UpdateToNewEvent(std::string const& eventReference) {
    // A reference still in use is reported but replaced all the same. Call ClearCurEventReference
    // first when the change is intended.
    if (IsUsedForEvent())
        Com::Tarv::Utilities::Log::Exception(
            "PlayerCollectionEventSegmentation",
            Format("Player collection event segmentation is being updated from {0} to {1} when still being used",
                   {CurrentEventReference, eventReference}));
    CurrentEventReference = eventReference;
    this->Write();
}

template <class Record, class Event, class Kind> void PlayerEventTierStore<Record, Event, Kind>::Load(bool force) {
    RecordList<Record>::Load(force);
    // None is the type a record has by default and belongs to no kind of event, so such rows are
    // dropped after every load.
    Remove(Kind::None);
}

template <class Record, class Event, class Kind>
auto PlayerEventTierStore<Record, Event, Kind>::GetPlayerSegmentationForType(Kind type) -> Segmentation {
    // Contains counts on a null result when no record has this type.
    return ListExtensions::Find(RecordList<Record>::All(), [&](auto const& one) { return one->EventType == type; });
}

template <class Record, class Event, class Kind>
auto PlayerEventTierStore<Record, Event, Kind>::CreateNewSegmentation(Event const& event, int tier, int streak)
    -> Segmentation {
    // Adds without looking for a record of the same type, so check Contains first to keep one for
    // each kind. The pointer is copied, not referenced, and so outlives a later growth of the
    // list.
    auto const record = RecordList<Record>::All().emplace_back(std::make_shared<Record>(event.KindName()));
    record->EventType = event.Type();
    record->CurrentEventReference = event.Reference();
    record->TierNumber = tier;
    record->UpdateToNewStreak(streak);
    return record;
}

template <class Record, class Event, class Kind> void PlayerEventTierStore<Record, Event, Kind>::Remove(Kind type) {
    std::erase_if(RecordList<Record>::All(), [&](auto const& record) { return record->EventType == type; });
}

template struct PlayerEventTier<PlayerCollectionEventSegmentation, LiveCollectionEvent, Model::CollectionEvent::Types>;
template struct PlayerEventTier<PlayerDynamicEventSegmentation, LiveDynamicEvent, Model::DynamicEvent::Types>;
template class PlayerEventTierStore<PlayerCollectionEventSegmentation, LiveCollectionEvent,
                                    Model::CollectionEvent::Types>;
template class PlayerEventTierStore<PlayerDynamicEventSegmentation, LiveDynamicEvent, Model::DynamicEvent::Types>;
