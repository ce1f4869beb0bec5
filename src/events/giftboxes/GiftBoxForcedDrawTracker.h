// Counts the gift boxes that the player has opened: some of the first thousand are promised to hold a certain item.
#pragma once
#include "events/giftboxes/records/GiftBox.h"

namespace Model::GiftBoxForcedDrawTracker {

using ForcedDraws = std::vector<GiftBoxForcedDrawStore::Row>;

inline constexpr int MAX_TO_TRACK = 1000;

void Load(bool force = false);
void Unload();

int BoxesOpened();
void HardSetBoxesOpened(int count);
void Reset();

// Promises that earlier boxes could not keep, and those due for the next one.
ForcedDraws GetUngrantedForcedDraws();
ForcedDraws GetForcedDrawsForNextBox();
// Counts a box, and keeps the promises that it left open.
void RecordBoxOpen(ForcedDraws const& remainingForcedDraws);

}
