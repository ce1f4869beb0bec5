#include "events/collection/CollectionEventRewardSegmentHelper.h"

#include "core/collections/ListExtensions.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/collection/PlayerCollectionEventSegmentation.h"
#include "player/PlayerStats.h"

namespace CollectionEventRewardSegmentHelper {

RewardSegment GetEventRewardSegmentForCurrentPlayerSegment(LiveCollectionEvent const& event) {
    if (auto const record = PlayerCollectionEventSegmentationStore::GetPlayerSegmentationForType(event.Type()))
        return GetEventRewardSegmentForEventWithTier(event, record->TierNumber);
    return GetInitialSegmentForCollectionEvent(event, *PlayerStats::GetUserInstance());
}

RewardSegment GetInitialSegmentForCollectionEvent(LiveCollectionEvent const& event, PlayerStats const& stats) {
    auto const enabled = ListExtensions::Filter(event.RewardSegments(), [](auto const& row) { return row->Enabled; });
    return Model::Segment::GetBestFittingSegment(enabled, &Model::CollectionEventRewardSegment::Segment, stats);
}

RewardSegment GetEventRewardSegmentForEventWithTier(LiveCollectionEvent const& event, int tierNumber) {
    return ListExtensions::Find(event.RewardSegments(), [&](auto const& row) { return row->TierNumber == tierNumber; });
}

std::vector<Model::CollectionRewardTier> GetSegmentedRewardsForEvent(LiveCollectionEvent const& event) {
    auto const segment = GetEventRewardSegmentForCurrentPlayerSegment(event);
    return segment ? segment->CollectionRewardTiers : std::vector<Model::CollectionRewardTier>();
}

}
