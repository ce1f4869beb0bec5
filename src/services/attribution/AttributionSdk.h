// Stands in for the vendor's kit that finds out which advertisement brought a player. It remembers what it was told;
// nothing leaves the machine, so every player counts as having come by themselves.
#pragma once
#include "core/BasicSingleton.h"
#include "core/collections/OrderedMap.h"

class AttributionSdk : public BasicSingleton<AttributionSdk> {
public:
    using Parameters = OrderedMap<std::string, std::string>;
    struct Record {
        std::string Adid, Network, AdGroup, Campaign, Creative, ClickLabel, TrackerName, TrackerToken;
    };
    struct TrackedEvent {
        std::string Token;
        Parameters Session;
    };

    void Start(std::string appToken, bool isProduction);
    // None before it has started, and after the device was forgotten.
    std::optional<std::string> const& DeviceId() const { return deviceId; }
    void TrackEvent(std::string token);
    void ForgetMe();

    std::string AppToken;
    bool IsProduction = false;
    // They travel with every event.
    Parameters CallbackParameters;
    Parameters PartnerParameters;
    std::optional<Record> Attribution;
    std::vector<TrackedEvent> Tracked;

private:
    std::optional<std::string> deviceId;
};
