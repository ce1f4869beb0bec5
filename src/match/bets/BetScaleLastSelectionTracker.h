// The level of the bet scale that the player chose last. Each session begins with the one that the settings name.
#pragma once
#include "match/records/BetScale.h"

namespace BetScaleLastSelectionTracker {

enum class InitialBetPosition { Max, Min, Last, Mid };

// None until one is chosen.
BetScaleStore::Row LastSelectedBetScale();
// The same, or else the one that a session begins with.
BetScaleStore::Row GetLastSelectedBetScale();
void SetLastSelectedBetScale(BetScaleStore::Row const& bet);

InitialBetPosition GetNewSessionBetPositionSetting();
BetScaleStore::Row GetNewSessionDefaultBetScale();
void SetLastSelectedBetScaleToNewSessionDefault();

}
