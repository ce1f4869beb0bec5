// Tells the player that the disk refuses what the game writes. The message is owed until he has closed it: it takes no
// other dialog's place, and comes again when a change of scene or another message took it away.
#pragma once

class BaseModals;

namespace SaveWarning {
// Every frame.
void ShowIfOwed(BaseModals& modals);
}
