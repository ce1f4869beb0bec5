// Keeps the player's tier in each kind of collection event: places a newcomer, judges the event that has ended, and
// follows the one that has begun. The lobby calls it with the events that run when it opens, and with those that start.
#pragma once
#include "events/EventFwd.h"

namespace PlayerCollectionEventSegmentationUpdater {

// Dynamic events among them are passed over.
void UpdatePlayerCollectionEventSegmentations(LiveEvents const& events);
// True when the event does not offer the player's tier, and he got another.
bool CorrectInvalidPlayerCollectionEventSegments(LiveCollectionEvent const& event);

}
