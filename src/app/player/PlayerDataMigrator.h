// What an older version of the game stored is brought up to date once, when the player first signs in with a newer one.
// The version of the data travels with it from device to device.
#pragma once

namespace PlayerDataMigrator {

// A step that fails is reported and tried again at the next sign-in.
void Migrate();

}
