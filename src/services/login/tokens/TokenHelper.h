// The token of the signed-in player: in memory, and in the preferences for the next start.
#pragma once
#include "services/login/tokens/TarvAuthToken.h"

#include <optional>

namespace Com::Tarv::Pelm::TokenHelper {

inline constexpr char const* TOKEN_PREF = "auth_token";

// None while nobody is signed in.
TarvAuthToken* AuthToken();
// Empty without a token.
std::string AccessToken();
// "-1" without a token.
std::string UserId();

// The token is valid, or can be renewed.
bool Authenticated();
bool TokenIsValid();
bool ValidRefreshToken();
// In seconds; 0 without a token.
int TokenDuration();
std::int64_t SecondsSinceAuthTokenIssued();
std::int64_t SecondsUntilTokenExpires();

// On disk when it returns.
void SetAuthToken(std::optional<TarvAuthToken> token);
// In memory only.
void InvalidateAuthToken(bool invalidateRefreshTokenAsWell);

std::optional<TarvAuthToken> PersistedAuthToken();
bool PersistedAuthTokenExists();
void PersistNewAuthToken(std::optional<TarvAuthToken> const& token);
// The one in memory stays.
void DeletePersistAuthToken();

void SetUpAuthTokenEnvironment(TarvAuthToken::EnvironmentName environment, bool overwrite);
bool CredentialEnvironmentMatches(TarvAuthToken::EnvironmentName environmentToMatch, bool setIfEmpty);

}
