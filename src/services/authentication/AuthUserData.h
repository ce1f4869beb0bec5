// Who plays, and how it stands with his token.
#pragma once
#include <cstdint>
#include <memory>
#include <string>

struct Sprite;

namespace AuthUserData {
// "-1" while nobody is signed in.
std::string UserId();
std::string UserName();
std::shared_ptr<Sprite const> Avatar();
std::string ToString();
}

namespace AuthTokenInfo {
// The token is valid, or can be renewed.
bool IsAuthenticated();
bool TokenIsValid();
std::int64_t SecondsSinceAuthTokenIssued();
std::int64_t SecondsUntilTokenExpires();
bool IsValidRefreshToken();
std::string AccessToken();
// All but the token itself.
std::string ToString();
}
