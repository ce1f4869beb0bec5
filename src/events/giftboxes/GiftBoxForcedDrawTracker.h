// Counts the gift boxes that the player has opened: some of the first thousand are promised to hold a certain item.
#pragma once

namespace Model::GiftBoxForcedDrawTracker {

inline constexpr int MAX_TO_TRACK = 1000;

void Load(bool force = false);
void Unload();

int BoxesOpened();
void HardSetBoxesOpened(int count);

}
