/*
 * Changes the player's tier record for dynamic events and keeps the list of such records in the
 * run state. Results and tier changes all pass through UpdateToNewStreak, which writes the record,
 * while changes of the event reference write it themselves. The store functions work on one shared
 * list, which Load fills once unless forced.
 */
#include "events/tiers/PlayerDynamicEventSegmentation.h"

#include "core/collections/ListExtensions.h"
#include "core/diagnostics/Log.h"
#include "engine/frame/RunState.h"
#include "events/EventService.h"

std::shared_ptr<LiveDynamicEvent> PlayerDynamicEventSegmentation::CurEvent() const {
    return EventService::GetDynamicEvent(CurrentEventReference);
}

bool PlayerDynamicEventSegmentation::CurEventIsExpired() const {
    auto const event = CurEvent();
    // An event that can't be found gives false, so false alone doesn't mean that it still runs.
    return event && event->IsExpired();
}

void PlayerDynamicEventSegmentation::UpdateSuccessFailStreak(EventResult result) {
    switch (result) {
    // The clamp drops a streak of the opposite sign before counting: -3 becomes 0 and then 1,
    // while 2 becomes 3.
    case EventResult::Success: return UpdateToNewStreak(std::max(CurrentSuccessFailStreak, 0) + 1);
    case EventResult::Failure: return UpdateToNewStreak(std::min(CurrentSuccessFailStreak, 0) - 1);
    case EventResult::Remain: return UpdateToNewStreak(0);
    }
}

void PlayerDynamicEventSegmentation::UpdateToNewStreak(int streak) {
    CurrentSuccessFailStreak = streak;
    Write();
}

void PlayerDynamicEventSegmentation::UpdateToNewTier(int tier) {
    TierNumber = tier;
    // The tier is set before this call, so one write stores both the tier and the empty streak.
    UpdateToNewStreak(0);
}

void PlayerDynamicEventSegmentation::ClearCurEventReference() {
    CurrentEventReference.clear();
    Write();
}

void PlayerDynamicEventSegmentation::UpdateToNewEvent(std::string const& eventReference) {
    if (IsUsedForEvent())
        Com::Tarv::Utilities::Log::Exception(
            "PlayerCollectionEventSegmentation",
            Format("Player collection event segmentation is being updated from {0} to {1} when still being used",
                   {CurrentEventReference, eventReference}));
    CurrentEventReference = eventReference;
    Write();
}

namespace PlayerDynamicEventSegmentationStore {
namespace {

struct TierRecords {
    std::vector<Record> records;
    bool loaded = false;
};

std::vector<Record>& Records() { return RunState<TierRecords>().records; }

}

void Load(bool force) {
    // The flag is set only at the end, after the rows are read and those of type None are dropped.
    if (RunState<TierRecords>().loaded && !force) return;
    Records() = PlayerData::ReadAllFromDB<PlayerDynamicEventSegmentation>();
    Remove(Model::DynamicEvent::Types::None);
    RunState<TierRecords>().loaded = true;
}

// Only the flag falls; the old list stays readable until the next Load replaces it.
void Unload() { RunState<TierRecords>().loaded = false; }
// The list is a copy, but its pointers lead to the same records, so changes made through them
// reach the store.
std::vector<Record> AllValues() { return Records(); }

Record GetPlayerSegmentationForType(Model::DynamicEvent::Types type) {
    return ListExtensions::Find(Records(), [&](Record const& record) { return record->EventType == type; });
}

Record CreateNewSegmentation(LiveDynamicEvent const& event, int tier, int streak) {
    Record const record = Records().emplace_back(std::make_shared<PlayerDynamicEventSegmentation>(event.KindName()));
    record->EventType = event.Type();
    record->CurrentEventReference = event.Reference();
    record->TierNumber = tier;
    // Comes last because it writes the record, which by then has its type, event and tier.
    record->UpdateToNewStreak(streak);
    return record;
}

void Remove(Model::DynamicEvent::Types type) {
    std::erase_if(Records(), [&](Record const& record) { return record->EventType == type; });
}

}
