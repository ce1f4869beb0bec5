/*
 * Reads the packaged ad settings from JSON on the first call to Instance and hands the same object
 * to later callers.
 */
#include "services/ads/library/BuildSettings.h"

#include "core/collections/JsonPayload.h"
#include "engine/assets/Packaged.h"

template <> struct Describe<Com::Tarv::Spotrel::BuildSettings> {
    using Settings = Com::Tarv::Spotrel::BuildSettings;
    // The quoted names are the keys in the JSON file; a change here needs the same change there.
    static constexpr FieldList fields{Field{"adNetworkAppId", &Settings::AdNetworkAppId},
                                      Field{"mediationSdkKey", &Settings::MediationSdkKey},
                                      Field{"adNetworkDistributionId", &Settings::AdNetworkDistributionId}};
};

Com::Tarv::Spotrel::BuildSettings& Com::Tarv::Spotrel::BuildSettings::Instance() {
    // A missing file is read as an empty JSON object. The result is kept for the whole run and is
    // not const, so a change made by one caller is seen by the others.
    static auto settings = JsonSerializable::DeserializeFrom<BuildSettings>(
        Packaged::Read("release/SpotrelBuildSettings.json").value_or("{}"));
    return settings;
}
