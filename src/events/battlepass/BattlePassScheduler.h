// Gives the player a pass for the season that has begun, and turns crowns that came while none ran into its points. The
// lobby calls it after the ended events were paid and the tiers have moved: seasons share their tracks, and so their
// points. Without the server's time nothing begins or ends.
#pragma once
#include "events/battlepass/PlayerBattlePass.h"

namespace BattlePassScheduler {

void Schedule();

}
