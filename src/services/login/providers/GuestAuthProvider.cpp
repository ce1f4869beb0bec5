#include "services/login/providers/GuestAuthProvider.h"

#include "services/login/ApiClient.h"
#include "services/login/AuthStateManager.h"
#include "services/login/UserAvatar.h"
#include "services/login/UserNameHelper.h"
#include "services/login/tokens/TokenHelper.h"

namespace Com::Tarv::Pelm {

GuestAuthProvider& GuestAuthProvider::Instance() { return Single<GuestAuthProvider>(); }

bool GuestAuthProvider::SetUserName(std::string const& userName) {
    if (!Authenticated()) return false;
    AuthStateManager::StorePlayerNameForPlatform(*this, userName);
    return true;
}

bool GuestAuthProvider::SetUserName(int digitCount, std::string const& prefix, std::string const& facebookId) {
    return SetUserName(UserNameHelper::GetGuestName(digitCount, prefix, facebookId));
}

std::string GuestAuthProvider::UserName() const { return AuthStateManager::StoredPlayerNameFor(*this); }

std::string GuestAuthProvider::Credential() const { return AuthStateManager::CredentialFor(*this); }

void GuestAuthProvider::SetAvatarAsActive() { UserAvatar::IgnoreSavedAvatar(); }

void GuestAuthProvider::LoginRequest(OnLogin success, OnError error) {
    // A new guest without a credential could never come back to his account.
    auto const check = [=, isNew = Credential().empty()](TarvAuthLoginResponse const& response) {
        if (isNew && response.Credential.empty())
            SafeInvoke(error, HttpHeaders(), 0, ApiClient::COULD_NOT_PARSE_TOKEN);
        else
            SafeInvoke(success, response);
    };
    Service().LoginGuest(Credential(), TokenHelper::AuthToken() ? TokenHelper::UserId() : knownUserId, check, error);
}

void GuestAuthProvider::LinkRequest(bool, OnText success, OnConflict conflict, OnError generalError) {
    Service().LinkGuest(success, conflict, generalError);
}

void GuestAuthProvider::UnlinkRequest(OnDone success, OnError error) {
    Service().UnlinkGuest(Credential(), success, error);
}

}
