// What an older version of the game stored is brought up to date once, when the player first signs in with a newer one.
// The version of the data travels with it from device to device.
#pragma once

namespace PlayerDataMigrator {

// Runs the migrations of all versions that came since, in their order. One that fails is reported and tried again at
// the next sign-in.
void Migrate();

}
