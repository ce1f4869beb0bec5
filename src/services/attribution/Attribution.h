// Tells the attribution service who plays and what a new player spends on the first day, and the analytics whether
// the player allows tracking.
#pragma once
#include "services/attribution/AttributionSdk.h"

#include <functional>

namespace Com::Tarv::InstallAttribution {

enum class AttributionEnvironment { Sandbox, Production };

struct AttributionUserContext {
    bool Authenticated = false;
    std::string UserId{};
    std::string UserName{};
    std::string FacebookId{};
};

struct AttributionSource : AttributionSdk::Record {
    std::string SourceName() const { return Network + "." + Campaign; }
};

// What the player said to being tracked. This platform never asks.
struct AttributionStatus {
    enum class AttStatus { NotDetermined, Disabled, Denied, Accepted, Inapplicable };

    explicit AttributionStatus(int code = 4)
        : Status(code >= 0 && code < 4 ? static_cast<AttStatus>(code) : AttStatus::Inapplicable) {}

    bool IsSupported() const { return Status != AttStatus::Inapplicable; }
    bool AdvertiserTrackingEnabled() const { return Status == AttStatus::Accepted || !IsSupported(); }
    std::string LoggingStatus() const;

    AttStatus Status;
};

namespace Attribution {

void Initialize(std::string const& appToken, AttributionEnvironment environment,
                std::optional<AttributionUserContext> const& user = std::nullopt);
// Whoever signs out takes their name along.
void UpdateUserContext(AttributionUserContext const& user);
void TrackEvent(std::string const& eventToken);
std::optional<AttributionSource> GetAttributionSource();
void WipePrivateData();

// Only the first day counts.
void TrackUsdRevenue(float usd);
float TotalSpent();
// Below 0 while no date is known.
int HoursSinceInstall();
// From 1 to 7, by what was spent.
int ConversionValue();

inline AttributionStatus TrackingAuthorizationStatus() { return AttributionStatus(); }
void ShowAppTrackingTransparency(std::function<void(AttributionStatus)> const& answered);
void AttributionStatusChanged(std::string_view statusCode);
}
}
