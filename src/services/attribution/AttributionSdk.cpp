/*
 * Holds the device id, the session parameters and the last events tracked. Start must come first,
 * since events are kept only while there is a device id.
 */
#include "services/attribution/AttributionSdk.h"

#include "engine/services/Guid.h"
#include "engine/services/Preferences.h"

namespace {
constexpr char const* attributionDeviceKey = "attribution_device_id";
constexpr std::size_t mostTracked = 200;
}

void AttributionSdk::Start(std::string appToken, bool isProduction) {
    AppToken = std::move(appToken);
    IsProduction = isProduction;
    // Made once and read again at later starts; after ForgetMe the next Start makes a new one.
    if (!Preferences::Has(attributionDeviceKey)) Preferences::SetText(attributionDeviceKey, Guid::New());
    deviceId = Preferences::GetText(attributionDeviceKey);
}

void AttributionSdk::TrackEvent(std::string token) {
    if (Tracked.size() == mostTracked) Tracked.erase(Tracked.begin());
    if (deviceId) Tracked.push_back({std::move(token), CallbackParameters});
}

void AttributionSdk::ForgetMe() {
    Preferences::Delete(attributionDeviceKey);
    deviceId.reset();
    Attribution.reset();
    Tracked.clear();
    CallbackParameters.clear();
    PartnerParameters.clear();
}
