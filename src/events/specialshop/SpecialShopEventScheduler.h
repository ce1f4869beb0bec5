// Who takes part in a special shop event.
#pragma once

namespace SpecialShopEventScheduler {

// Enrols the player in the event that runs, unless he takes part already.
void Schedule();

}
