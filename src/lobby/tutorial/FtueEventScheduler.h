// Some live events are meant to be a player's first ones. They start for each player on their own, one group after the
// other; a record notes when each of them began, and when there was none left.
#pragma once

namespace FtueEventScheduler {

void Load(bool force = false);
void Unload();

bool IsAllComplete();
void CompleteAllFTUEEvents();

}
