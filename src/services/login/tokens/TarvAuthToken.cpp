/*
 * Builds the token from a sign-in's answer and ends its validity early on request. Times are whole
 * seconds by the game's clock, the same one that IsValid compares with.
 */
#include "services/login/tokens/TarvAuthToken.h"

#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "services/login/Models.h"

namespace Com::Tarv::Pelm {

TarvAuthToken::TarvAuthToken(EnvironmentName environment, TarvAuthLoginResponse const& response)
    : Id(response.GetUserID())
    , Environment(environment)
    , AccessToken(response.AccessToken)
    , RefreshToken(response.RefreshToken)
    , ExpirationTime(response.GetExpirationTime())
    , IssueTime(response.GetIssueTimeSeconds())
    , ValidRefreshToken(true) {}

// One second in the past makes IsValid false at once. Replacing the refresh token also makes
// AuthRefresher drop an answer that is still on its way for the old one. ValidRefreshToken keeps
// its value.
void TarvAuthToken::Invalidate(bool invalidateRefreshTokenAsWell) {
    ExpirationTime = SecondsNow() - 1;
    if (invalidateRefreshTokenAsWell) RefreshToken = "invalidated";
}

std::int64_t TarvAuthToken::SecondsNow() {
    return ::DateTimeExtensions::SecondsSinceEpoch(Utilities::SystemTime::Now());
}

}
