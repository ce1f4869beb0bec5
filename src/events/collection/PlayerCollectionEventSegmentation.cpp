#include "events/collection/PlayerCollectionEventSegmentation.h"

#include "core/collections/ListExtensions.h"
#include "core/diagnostics/Log.h"

void PlayerCollectionEventSegmentation::UpdateToNewEvent(std::string const& eventReference) {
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
    CurrentSuccessFailStreak = 0;
    Write();
}

namespace PlayerCollectionEventSegmentationStore {
namespace {

std::vector<Segmentation> segmentations;
bool loaded = false;

}

void Load(bool force) {
    if (loaded && !force) return;
    loaded = true;
    segmentations = PlayerData::ReadAllFromDB<PlayerCollectionEventSegmentation>();
    std::erase_if(segmentations, [](auto const& one) { return one->EventType == Model::CollectionEvent::Types::None; });
}

void Unload() { loaded = false; }

std::vector<Segmentation> AllValues() { return segmentations; }

Segmentation GetPlayerSegmentationForType(Model::CollectionEvent::Types type) {
    return ListExtensions::Find(segmentations, [&](auto const& one) { return one->EventType == type; });
}

}
