/*
 * Keeps the player's tier, streak and current event for each type of collection event, and the
 * list of these records for the run of the game. Load fills the list from the database, and the
 * lookups read only that list, so it has to come before them. Changes go through the Update and
 * Clear methods, which write the record at once.
 */
#include "events/collection/PlayerCollectionEventSegmentation.h"

#include "core/collections/ListExtensions.h"
#include "core/diagnostics/Log.h"
#include "engine/frame/RunState.h"
#include "events/EventService.h"
#include "events/collection/CollectionEventRewardSegmentHelper.h"

std::shared_ptr<LiveCollectionEvent> PlayerCollectionEventSegmentation::CurEvent() const {
    return EventService::GetCollectionEvent(CurrentEventReference);
}

bool PlayerCollectionEventSegmentation::CurEventIsExpired() const {
    auto const event = CurEvent();
    // No event counts as not expired, and callers rely on that before they use the event.
    return event && event->IsExpired();
}

void PlayerCollectionEventSegmentation::UpdateSuccessFailStreak(bool success) {
    // Successes count up from 0 and failures down. A result of the other kind starts afresh: from
    // 3 a failure leads to -1, and from -2 a success leads to 1.
    UpdateToNewStreak(success ? std::max(CurrentSuccessFailStreak, 0) + 1 : std::min(CurrentSuccessFailStreak, 0) - 1);
}

void PlayerCollectionEventSegmentation::UpdateToNewStreak(int streak) {
    CurrentSuccessFailStreak = streak;
    Write();
}

void PlayerCollectionEventSegmentation::ClearCurEventReference() {
    CurrentEventReference.clear();
    Write();
}

void PlayerCollectionEventSegmentation::UpdateToNewEvent(std::string const& eventReference) {
    // An event still in place is only logged; the new one replaces it all the same.
    if (!CurrentEventReference.empty())
        Com::Tarv::Utilities::Log::Exception("PlayerCollectionEventSegmentation",
                                             "Player collection event segmentation is being updated from " +
                                                 CurrentEventReference + " to " + eventReference +
                                                 " when still being used");
    CurrentEventReference = eventReference;
    Write();
}

void PlayerCollectionEventSegmentation::UpdateToNewTier(int tierNumber) {
    TierNumber = tierNumber;
    // The streak belonged to the old tier, so the next move needs a full one again.
    CurrentSuccessFailStreak = 0;
    Write();
}

namespace PlayerCollectionEventSegmentationStore {
namespace {

struct Segmentations {
    std::vector<Segmentation> All;
    bool Loaded = false;
};

Segmentations& Kept() { return RunState<Segmentations>(); }

}

void Load(bool force) {
    if (Kept().Loaded && !force) return;
    Kept().All = PlayerData::ReadAllFromDB<PlayerCollectionEventSegmentation>();
    std::erase_if(Kept().All, [](auto const& one) { return one->EventType == Model::CollectionEvent::Types::None; });
    Kept().Loaded = true;
}

// The records stay readable; only the next Load reads them anew, even without force.
void Unload() { Kept().Loaded = false; }

std::vector<Segmentation> AllValues() { return Kept().All; }

Segmentation GetPlayerSegmentationForType(Model::CollectionEvent::Types type) {
    return ListExtensions::Find(Kept().All, [&](auto const& one) { return one->EventType == type; });
}

Segmentation CreateNewSegmentation(LiveCollectionEvent const& event, PlayerStats const& stats, int startingStreak) {
    auto const segment = CollectionEventRewardSegmentHelper::GetInitialSegmentForCollectionEvent(event, stats);
    // Where no segment fits, nothing is created or written.
    if (!segment) return nullptr;
    auto const record = std::make_shared<PlayerCollectionEventSegmentation>(event.KindName());
    record->EventType = event.Type();
    record->TierNumber = segment->TierNumber;
    record->CurrentSuccessFailStreak = startingStreak;
    // Comes after the other fields, because it writes the record and they have to be in it.
    record->UpdateToNewEvent(event.Reference());
    return Kept().All.emplace_back(record);
}

}
