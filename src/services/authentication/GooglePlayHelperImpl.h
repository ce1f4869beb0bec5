// Hands the login library what it needs of this device's games service.
#pragma once
#include "services/login/providers/GooglePlayHelper.h"
#include "services/social/platforms/GamesService.h"

class GooglePlayHelperImpl : public Com::Tarv::Pelm::GooglePlayHelper {
public:
    void Initialize() override { GamesService::Get().Activate(); }
    std::shared_ptr<Texture const> GetUserAvatar() override { return GamesService::Get().LocalUser().Image; }
    void RequestServerSideAccess(bool forceRefreshToken, std::function<void(std::string const&)> callback) override {
        GamesService::Get().RequestServerSideAccess(forceRefreshToken, std::move(callback));
    }
};
