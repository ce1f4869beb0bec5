// Loads everything the player has when the game loads. Each feature keeps its records in a store of its own; the table
// of all stores, in the order in which they load, stands in app/PlayerStores.cpp.
#pragma once

namespace PlayerDataHelper {

// A store that is loaded already keeps what it has.
void LoadAll();
void UnloadAll();
void Reload();
// Reads everything again and makes the player's user model anew.
void FullReload();
bool AllLoaded();

// The user model and the services that can't do without the player's data. They stay as they are unless forced, and
// wait until all is loaded.
void SetupPlayerDataReliantServices(bool force = false);

// Another player begins on this device: nothing of the old one stays, not even in memory.
void Wipe();

// After a transaction was rolled back, memory must say again what the tables say. Runs after every callback of the
// frame.
void RestoreAfterRollback();

// The items and levels that are needed as early as the user's loose values: while the splash screen still shows.
void LoadBeforeUserData();

}
