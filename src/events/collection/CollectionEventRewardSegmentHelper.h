// Which of an event's reward paths is the player's: that of the player's tier, or a newcomer's best fit.
#pragma once
#include "events/collection/records/CollectionRewards.h"

class LiveCollectionEvent;
struct PlayerCollectionEventSegmentation;
class PlayerStats;

namespace CollectionEventRewardSegmentHelper {

using RewardSegment = CollectionEventRewardSegmentStore::Row;

// All three are none where the event has no such segment.
RewardSegment GetEventRewardSegmentForCurrentPlayerSegment(LiveCollectionEvent const& event);
RewardSegment GetInitialSegmentForCollectionEvent(LiveCollectionEvent const& event, PlayerStats const& stats);
RewardSegment GetEventRewardSegmentForEventWithTier(LiveCollectionEvent const& event, int tierNumber);

std::vector<Model::CollectionRewardTier> GetSegmentedRewardsForEvent(LiveCollectionEvent const& event);

inline constexpr int NO_TIER = -1;

// Whether players move between tiers in this kind of event.
bool IsSegmentationABTestActiveForEvent(LiveCollectionEvent const& event);
// All points of the event, also those of the runs of its path that are done and claimed.
int GetOverallProgressForEvent(LiveCollectionEvent const& event);
// Counts the ended event as a success or a failure, and moves the player when the streak is long enough. An event of
// the tutorial, or one without points, changes nothing.
void UpdatePlayerSegmentIfCollectionEventExpired(PlayerCollectionEventSegmentation& record);

// The nearest enabled tier, or NO_TIER.
int GetNextSegmentTierNumber(LiveCollectionEvent const& event, int tierNumber);
int GetPreviousSegmentTierNumber(LiveCollectionEvent const& event, int tierNumber);
// The next one up, else the next one down.
int FindNextTierNumberIfSegmentNotEnabledOrMissing(LiveCollectionEvent const& event, int tierNumber);

}
