// What an older version of the game stored is brought up to date once, when the player first signs in with a newer one.
// The version of the data travels with it from device to device.
#pragma once
#include <functional>
#include <string>
#include <vector>

namespace PlayerDataMigrator {

// For data that is older than the version. They run in the order of their versions.
struct Step {
    std::string Version;
    std::function<void()> Migrate;
};
std::vector<Step>& Steps();

// A step that fails is reported and tried again at the next sign-in.
void Migrate();

}
