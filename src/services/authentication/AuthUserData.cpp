/*
 * Answers who the player is and how his token stands by asking the login library at each call.
 * Nothing is kept here, so a result is a snapshot that a sign-in or a refresh can outdate. The
 * text forms are built from the other functions.
 */
#include "services/authentication/AuthUserData.h"

#include "core/texts/Format.h"
#include "services/login/Auth.h"
#include "services/login/UserAvatar.h"
#include "services/login/tokens/TokenHelper.h"

namespace TokenHelper = Com::Tarv::Pelm::TokenHelper;

std::string AuthUserData::UserId() { return TokenHelper::UserId(); }

std::string AuthUserData::UserName() {
    std::string const name = Com::Tarv::Pelm::Auth::UserName();
    // An empty name becomes "Player 1", so this function cannot tell whether a name is stored.
    // QzoAuthService::BackUpGuest has to know, and asks StoredPlayerNameForPlatform instead.
    return name.empty() ? "Player 1" : name;
}

std::shared_ptr<Sprite const> AuthUserData::Avatar() { return Com::Tarv::Pelm::UserAvatar::Avatar(); }
std::string AuthUserData::ToString() { return Format("UserId={0}\nUserName={1}", {UserId(), UserName()}); }

bool AuthTokenInfo::IsAuthenticated() { return TokenHelper::Authenticated(); }
bool AuthTokenInfo::TokenIsValid() { return TokenHelper::TokenIsValid(); }
std::int64_t AuthTokenInfo::SecondsSinceAuthTokenIssued() { return TokenHelper::SecondsSinceAuthTokenIssued(); }
std::int64_t AuthTokenInfo::SecondsUntilTokenExpires() { return TokenHelper::SecondsUntilTokenExpires(); }
bool AuthTokenInfo::IsValidRefreshToken() { return TokenHelper::ValidRefreshToken(); }
std::string AuthTokenInfo::AccessToken() { return TokenHelper::AccessToken(); }

std::string AuthTokenInfo::ToString() {
    auto const text = [](bool value) { return value ? "True" : "False"; };
    return Format("IsAuthenticated={0}\nTokenIsValid={1}\nSecondsSinceAuthTokenIssued={2}\n"
                  "SecondsUntilTokenExpires={3}\nIsValidRefreshToken={4}",
                  {text(IsAuthenticated()), text(TokenIsValid()), SecondsSinceAuthTokenIssued(),
                   SecondsUntilTokenExpires(), text(IsValidRefreshToken())});
}
