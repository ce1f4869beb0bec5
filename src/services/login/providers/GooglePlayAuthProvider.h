// Signs in with the Play Games account of this device.
#pragma once
#include "services/login/providers/GooglePlayHelper.h"
#include "services/login/providers/SocialAuthProvider.h"

namespace Com::Tarv::Pelm {

class GooglePlayAuthProvider : public SocialAuthProvider {
public:
    static GooglePlayAuthProvider& Instance();
    void SetGooglePlayHelper(std::shared_ptr<GooglePlayHelper> helper) { googlePlayHelper = std::move(helper); }

    std::string ProviderName() const override { return "google_play"; }
    bool ValidForPlatform() const override { return true; }

    void SetAvatarAsActive() override;
    void LoginRequest(OnLogin success, OnError error) override;
    void LinkRequest(bool force, OnText success, OnConflict conflict, OnError generalError) override;
    void UnlinkRequest(OnDone success, OnError error) override;

private:
    void FetchAuth(OnLoginExternal callback) override;
    GooglePlayAuthRequest AuthRequest() const;

    std::shared_ptr<GooglePlayHelper> googlePlayHelper;
    std::string authCode;
};

}
