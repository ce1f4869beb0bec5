// Who plays. An account is a token that the server knows; the ways to get one, and to keep it fresh, join here.
#pragma once
#include "core/BasicSingleton.h"
#include "core/Callback.h"

#include <string>

class QzoAuthService : public BasicSingleton<QzoAuthService> {
public:
    void SignInWithToken(std::string token, std::string user) {
        accessToken = std::move(token);
        userId = std::move(user);
    }
    void SignOut() { SignInWithToken("", ""); }

    bool IsAuthenticated() const { return !accessToken.empty(); }
    std::string const& AccessToken() const { return accessToken; }
    std::string const& UserId() const { return userId; }

    // What each way to sign in does once the player's data is there: it shows his name and picture, and keeps a guest's
    // way back in that data.
    Callback UpdateUserDataToBest;
    Callback EnsureGuestCredentialExists;
    std::function<bool()> AuthenticatedWithFacebook = [] { return false; };

private:
    friend class BasicSingleton<QzoAuthService>;
    QzoAuthService() = default;

    std::string accessToken;
    std::string userId;
};
