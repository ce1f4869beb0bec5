// Signs in with an Apple account, where the device supports that. It never signs in by itself on this platform.
#pragma once
#include "services/login/providers/AuthProviderBase.h"

namespace Com::Tarv::Pelm {

class SignInWithAppleAuthProvider : public AuthProviderBase {
public:
    static SignInWithAppleAuthProvider& Instance();
    // Empty while nobody is logged in there.
    std::string IdToken() const;

    std::string ProviderName() const override { return "sign_in_with_apple"; }
    bool ValidForPlatform() const override { return false; }
    bool Available() const override;
    bool LoggedIn() const override;
    std::string UserName() const override;
    std::string Credential() const override;

    void SetAvatarAsActive() override {}
    void LoginExternal(OnLoginExternal callback) override;
    void LoginRequest(OnLogin success, OnError error) override;
    void LinkRequest(bool force, OnText success, OnConflict conflict, OnError generalError) override;
    void UnlinkRequest(OnDone success, OnError error) override;

private:
    static void EnsureLoggedIn(std::function<void(bool)> const& then);

    bool authorizedThroughSignInWithApple = false;
};

}
