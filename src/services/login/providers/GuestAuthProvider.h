// Signs in with a secret that the login service made for this device.
#pragma once
#include "services/login/providers/AuthProviderBase.h"

namespace Com::Tarv::Pelm {

class GuestAuthProvider : public AuthProviderBase {
public:
    static GuestAuthProvider& Instance();

    // False without a guest credential.
    bool SetUserName(std::string const& userName);
    bool SetUserName(int digitCount, std::string const& prefix, std::string const& facebookId);
    // Who plays here, for a sign-in when no token tells it.
    void SetKnownUserId(std::string userId) { knownUserId = std::move(userId); }

    std::string ProviderName() const override { return "guest_auth"; }
    std::string UserDataKey() const override { return "credential_guest"; }
    bool ValidForPlatform() const override { return true; }
    bool Available() const override { return true; }
    bool Unlinkable() const override { return false; }
    int ProfileDecorationsPriority() const override { return 0; }
    bool LoggedIn() const override { return true; }
    std::string UserName() const override;
    std::string Credential() const override;

    void SetAvatarAsActive() override;
    void LoginExternal(OnLoginExternal callback) override { SafeInvoke(callback, LoginExternalStatus::Success); }
    void LoginRequest(OnLogin success, OnError error) override;
    void LinkRequest(bool force, OnText success, OnConflict conflict, OnError generalError) override;
    void UnlinkRequest(OnDone success, OnError error) override;

private:
    std::string knownUserId;
};

}
