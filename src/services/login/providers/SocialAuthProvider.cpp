#include "services/login/providers/SocialAuthProvider.h"

#include "services/social/platforms/GamesService.h"

namespace Com::Tarv::Pelm {

bool SocialAuthProvider::Available() const { return ValidForPlatform() && GamesService::Get().IsAvailable(); }

bool SocialAuthProvider::LoggedIn() const {
    return ValidForPlatform() && GamesService::Get().LocalUser().Authenticated && !UserName().empty();
}

std::string SocialAuthProvider::UserName() const { return GamesService::Get().LocalUser().UserName; }

std::string SocialAuthProvider::Credential() const { return GamesService::Get().LocalUser().Id; }

void SocialAuthProvider::LoginExternal(OnLoginExternal callback) {
    if (!ValidForPlatform()) return void(SafeInvoke(callback, LoginExternalStatus::Failure));
    if (LoggedIn()) return FetchAuth(callback);
    GamesService::Get().Authenticate([=, this](bool success) {
        if (success || LoggedIn())
            FetchAuth(callback);
        else
            SafeInvoke(callback, LoginExternalStatus::Failure);
    });
}

}
