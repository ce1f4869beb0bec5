// What a sign-in leaves on the device: the short-lived token that every service wants to see, and the one that renews
// it.
#pragma once
#include "core/device/EnvironmentManager.h"

#include <cstdint>
#include <string>

namespace Com::Tarv::Pelm {

struct TarvAuthLoginResponse;

struct TarvAuthToken {
    using EnvironmentName = Utilities::EnvironmentManager::EnvironmentName;

    TarvAuthToken() = default;
    TarvAuthToken(EnvironmentName environment, TarvAuthLoginResponse const& response);

    // By the game's clock.
    bool IsValid() const { return SecondsNow() < ExpirationTime; }
    void Invalidate(bool invalidateRefreshTokenAsWell);
    static std::int64_t SecondsNow();

    std::string Id; // the player's
    EnvironmentName Environment = EnvironmentName::development;
    std::string AccessToken;
    std::string RefreshToken;
    // Seconds since 1970.
    std::int64_t ExpirationTime = 0;
    std::int64_t IssueTime = 0;
    bool ValidRefreshToken = false; // false once the service has refused it
};

}
