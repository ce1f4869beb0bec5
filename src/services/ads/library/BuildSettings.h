// What an ad network knows the game by. It stands in the packaged file release/SpotrelBuildSettings.json; house ads
// need none of it, and without the file all is empty.
#pragma once
#include <string>

namespace Com::Tarv::Spotrel {

struct BuildSettings {
    std::string AdNetworkAppId;
    std::string MediationSdkKey;
    std::string AdNetworkDistributionId;

    static BuildSettings& Instance();
};

}
