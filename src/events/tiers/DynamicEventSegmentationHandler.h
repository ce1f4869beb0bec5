// Judges an ended event by the rules of its kind, and moves the player a tier up or down. For a kind without tiers
// every question answers no.
#pragma once
#include "events/tiers/IDynamicEventSegment.h"
#include "events/tiers/PlayerDynamicEventSegmentation.h"

namespace DynamicEventSegmentationHandler {

bool IsAbTestActiveForEvent(LiveDynamicEvent const& event);
bool IsSegmentationActiveForEvent(LiveDynamicEvent const& event);
int GetInitialSegmentTierForDynamicEvent(LiveDynamicEvent const& event, PlayerStats const& stats);
// By which a feature picks its rows; 0 where tiers don't apply.
int GetPlayerCurrentTierForEvent(LiveDynamicEvent const& event);

bool PlayerSegmentForEventTypeExistsAndEnabled(LiveDynamicEvent const& event, int tier);
// The next one up, else the next one down.
int FindNextTierNumberIfCurrentInvalid(LiveDynamicEvent const& event, int tier);

// An event of the tutorial, or one in which the player did nothing, changes neither tier nor streak.
void UpdatePlayerSegmentIfDynamicEventExpired(PlayerDynamicEventSegmentation& record, LiveDynamicEvent const& event);
void UpdatePlayerTierIfNeeded(PlayerDynamicEventSegmentation& record, LiveDynamicEvent const& event);

}
