// Which of an event's reward paths is the player's: that of the player's tier, or for a newcomer the one that fits
// best.
#pragma once
#include "events/collection/records/CollectionRewards.h"

class LiveCollectionEvent;
class PlayerStats;

namespace CollectionEventRewardSegmentHelper {

using RewardSegment = CollectionEventRewardSegmentStore::Row;

// All three are none where the event has no such segment.
RewardSegment GetEventRewardSegmentForCurrentPlayerSegment(LiveCollectionEvent const& event);
RewardSegment GetInitialSegmentForCollectionEvent(LiveCollectionEvent const& event, PlayerStats const& stats);
RewardSegment GetEventRewardSegmentForEventWithTier(LiveCollectionEvent const& event, int tierNumber);

std::vector<Model::CollectionRewardTier> GetSegmentedRewardsForEvent(LiveCollectionEvent const& event);

// Not yet: collection. Judging an ended event and moving the player's tier would stand here.

}
