// Gives the player a tier in each kind of event that starts, after judging the last event of that kind. The lobby calls
// it with the events that run when it opens, and with those that start later.
#pragma once
#include "events/EventFwd.h"

namespace DynamicEventSegmentationUpdater {

void UpdatePlayerDynamicEventSegmentation(DynamicEvents const& events);
// Collection events among them are passed over.
void UpdatePlayerDynamicEventSegmentation(LiveEvents const& events);

}
