// What the game uses of Sign in with Apple. Callbacks come on the main thread.
#pragma once
#include "services/social/platforms/PlatformKit.h"

#include <functional>
#include <optional>
#include <string>

class AppleSignInService : public PlatformKit<AppleSignInService> {
public:
    struct UserInfo {
        std::string UserId;
        std::string DisplayName;
        std::string IdToken;
    };

    virtual bool IsSupported() const { return false; }
    virtual std::optional<UserInfo> LoggedInUser() const { return std::nullopt; }
    virtual void LogIn(std::function<void(bool success)> done) { done(false); }
    virtual void GetCredentialState(std::string const& /*userId*/, std::function<void(bool authorized)> done) {
        done(false);
    }
};
