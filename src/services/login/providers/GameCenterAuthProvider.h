// The games service of another platform. Here it is never valid, and whatever is asked of it fails at once.
#pragma once
#include "services/login/providers/SocialAuthProvider.h"

namespace Com::Tarv::Pelm {

class GameCenterAuthProvider : public SocialAuthProvider {
public:
    static GameCenterAuthProvider& Instance() { return Single<GameCenterAuthProvider>(); }

    std::string ProviderName() const override { return "game_center"; }
    bool ValidForPlatform() const override { return false; }

    void SetAvatarAsActive() override {}
    void LoginRequest(OnLogin, OnError error) override { ReportMissingData(error); }
    void LinkRequest(bool, OnText, OnConflict, OnError generalError) override { ReportMissingData(generalError); }
    void UnlinkRequest(OnDone, OnError error) override { ReportMissingData(error); }

private:
    void StartUp() override {}
    void FetchAuth(OnLoginExternal callback) override { SafeInvoke(callback, LoginExternalStatus::Failure); }
};

}
