// Signs in with the Facebook account of this device.
#pragma once
#include "services/login/providers/AuthProviderBase.h"

namespace Com::Tarv::Pelm {

class FacebookAuthProvider : public AuthProviderBase {
public:
    static FacebookAuthProvider& Instance();

    // None: the usual ones.
    void SetFacebookPermissions(std::vector<std::string> permissions) { facebookPermissions = std::move(permissions); }
    // Stores it with the credential.
    void FetchUserName(OnText callback = {});
    void LogOut();

    std::string ProviderName() const override { return "facebook"; }
    bool ValidForPlatform() const override { return true; }
    bool Available() const override;
    int ProfileDecorationsPriority() const override { return 2; }
    bool LoggedIn() const override;
    bool ReadyForReAuth() const override { return LoggedIn(); }
    std::string UserName() const override;
    std::string Credential() const override;

    void SetAvatarAsActive() override;
    void LoginExternal(OnLoginExternal callback) override;
    void LoginRequest(OnLogin success, OnError error) override;
    void LinkRequest(bool force, OnText success, OnConflict conflict, OnError generalError) override;
    void UnlinkRequest(OnDone success, OnError error) override;

private:
    void StartUp() override;
    void RenewRefusedToken();
    void OnSignedIn() override { FetchUserName(); }
    static std::optional<FacebookAuthRequest> AuthRequest();

    std::vector<std::string> facebookPermissions;
};

}
