// When the player gets new daily deals. All players' deals change at the same hours, which the settings name.
#pragma once
#include "core/time/DateTime.h"

namespace Model::HighlightedPurchaseScheduler {

// Draws a new set when the time of the last one is over, and one more deal for each place that has opened meanwhile.
// With the feature switched off, a running set stays to its end.
void Schedule();

DateTime GetNextRefreshDate(DateTime from);
int GetUnlockedSlotsCount();

}
