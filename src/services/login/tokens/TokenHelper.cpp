/*
 * Holds one token in memory and a JSON copy of it in the preferences. Everything that needs the
 * token goes through AuthToken, which loads the stored copy when memory is empty. Changes made
 * through its pointer stay in memory until PersistNewAuthToken writes them, while SetAuthToken
 * replaces both copies and saves.
 */
#include "services/login/tokens/TokenHelper.h"

#include "core/collections/JsonPayload.h"
#include "core/numbers/Numbers.h"
#include "engine/frame/Guard.h"
#include "engine/frame/RunState.h"
#include "engine/services/Preferences.h"

template <> struct Describe<Com::Tarv::Pelm::TarvAuthToken> {
    using Token = Com::Tarv::Pelm::TarvAuthToken;
    // These fields make up the stored JSON. One that is not listed here would be back at its
    // default after the next start.
    static constexpr FieldList fields{
        Member<&Token::Id>,
        Member<&Token::Environment>,
        Member<&Token::AccessToken>,
        Member<&Token::RefreshToken>,
        Member<&Token::ExpirationTime>,
        Member<&Token::IssueTime>,
        Member<&Token::ValidRefreshToken>,
    };
};

namespace Com::Tarv::Pelm::TokenHelper {

static std::optional<TarvAuthToken>& InMemory() { return RunState<std::optional<TarvAuthToken>>(); }

TarvAuthToken* AuthToken() {
    // While memory is empty, each call looks in the preferences again. The pointer leads to the
    // shared copy itself, so it must not be kept across a SetAuthToken that removes the token.
    if (!InMemory()) InMemory() = PersistedAuthToken();
    return InMemory() ? &*InMemory() : nullptr;
}

std::string AccessToken() { return AuthToken() ? AuthToken()->AccessToken : ""; }

std::string UserId() { return AuthToken() ? AuthToken()->Id : "-1"; }

// An expired access token still counts as signed in as long as the service has not refused the
// refresh token.
bool Authenticated() { return TokenIsValid() || ValidRefreshToken(); }

bool TokenIsValid() { return AuthToken() && AuthToken()->IsValid(); }

bool ValidRefreshToken() { return AuthToken() && AuthToken()->ValidRefreshToken; }

// The whole lifetime, not what is left of it: issued at 1000 and expiring at 4600 gives 3600. The
// 64-bit difference is clamped to fit an int.
int TokenDuration() { return AuthToken() ? Clamped<int>(AuthToken()->ExpirationTime - AuthToken()->IssueTime) : 0; }

std::int64_t SecondsSinceAuthTokenIssued() {
    return AuthToken() ? TarvAuthToken::SecondsNow() - AuthToken()->IssueTime : 0;
}

std::int64_t SecondsUntilTokenExpires() {
    // An expired token gives 0 as well, not a negative number.
    return TokenIsValid() ? AuthToken()->ExpirationTime - TarvAuthToken::SecondsNow() : 0;
}

void SetAuthToken(std::optional<TarvAuthToken> token) {
    InMemory() = std::move(token);
    // For an empty token this deletes the stored copy. If that stayed, the next AuthToken would
    // load the old player again.
    PersistNewAuthToken(InMemory());
    Guard("saving the sign-in", Preferences::Save);
}

void InvalidateAuthToken(bool invalidateRefreshTokenAsWell) {
    if (AuthToken()) AuthToken()->Invalidate(invalidateRefreshTokenAsWell);
}

std::optional<TarvAuthToken> PersistedAuthToken() {
    if (!PersistedAuthTokenExists()) return std::nullopt;
    return JsonPayload::Parse<TarvAuthToken>(Preferences::GetText(TOKEN_PREF));
}

bool PersistedAuthTokenExists() { return !Preferences::GetText(TOKEN_PREF).empty(); }

void PersistNewAuthToken(std::optional<TarvAuthToken> const& token) {
    if (token)
        Preferences::SetText(TOKEN_PREF, JsonSerializable::Serialize(*token));
    else
        DeletePersistAuthToken();
}

void DeletePersistAuthToken() { Preferences::Delete(TOKEN_PREF); }

void SetUpAuthTokenEnvironment(TarvAuthToken::EnvironmentName environment, bool overwrite) {
    if (!AuthToken() || !overwrite) return;
    AuthToken()->Environment = environment;
    PersistNewAuthToken(*AuthToken());
}

// With the flag set, the token takes on the given environment and the answer is true without a
// comparison, even when there is no token. Without it nothing is changed, and a missing token does
// not match.
bool CredentialEnvironmentMatches(TarvAuthToken::EnvironmentName environmentToMatch, bool setIfEmpty) {
    SetUpAuthTokenEnvironment(environmentToMatch, setIfEmpty);
    return setIfEmpty || (AuthToken() && AuthToken()->Environment == environmentToMatch);
}

}
