#include "services/login/providers/FacebookAuthProvider.h"

#include "core/numbers/Numbers.h"
#include "services/login/ApiClient.h"
#include "services/login/AuthStateManager.h"
#include "services/login/UserAvatar.h"
#include "services/social/FacebookManager.h"

namespace Com::Tarv::Pelm {

namespace FacebookManager = Facebook::FacebookManager;

FacebookAuthProvider& FacebookAuthProvider::Instance() { return Single<FacebookAuthProvider>(); }

void FacebookAuthProvider::FetchUserName(OnText callback) {
    FacebookManager::FetchFbName(Credential(), [=, this](FacebookSdk::Result const* result) {
        auto const name = FacebookManager::ExtractNameFromGraphResult(result);
        // A request that failed takes no name away.
        if (name) AuthStateManager::StorePlayerNameForPlatform(*this, *name);
        SafeInvoke(callback, name.value_or(""));
    });
}

void FacebookAuthProvider::LogOut() {
    if (LoggedIn()) FacebookSdk::Get().LogOut();
}

bool FacebookAuthProvider::Available() const { return FacebookSdk::Get().IsAvailable(); }

bool FacebookAuthProvider::LoggedIn() const { return FacebookSdk::Get().IsLoggedIn(); }

std::string FacebookAuthProvider::UserName() const { return AuthStateManager::StoredPlayerNameFor(*this); }

std::string FacebookAuthProvider::Credential() const {
    auto const token = FacebookSdk::Get().CurrentAccessToken();
    return token ? token->UserId : "";
}

void FacebookAuthProvider::SetAvatarAsActive() {
    FacebookManager::FetchFbProfilePicture(
        Credential(), [](auto const& picture) { UserAvatar::WriteUserAvatarToDisk(picture.get()); }, -1);
}

void FacebookAuthProvider::StartUp() {
    FacebookSdk::Get().Init([this] { Authenticated() ? RenewRefusedToken() : FinishInitialization(); });
}

void FacebookAuthProvider::RenewRefusedToken() {
    FacebookSdk::Get().GraphGet("me?fields=id", {}, [this](FacebookSdk::Result const& result) {
        if (result.Error.find("400") == std::string::npos) return FinishInitialization();
        FacebookManager::LogIn(facebookPermissions, [this](FacebookSdk::Result const&) { FinishInitialization(); });
    });
}

void FacebookAuthProvider::LoginExternal(OnLoginExternal callback) {
    if (LoggedIn()) return void(SafeInvoke(callback, LoginExternalStatus::Success));
    FacebookManager::LogIn(facebookPermissions, [=, this](FacebookSdk::Result const& result) {
        if (result.Cancelled) return void(SafeInvoke(callback, LoginExternalStatus::Cancelled));
        if (!result.Error.empty() || !LoggedIn()) return void(SafeInvoke(callback, LoginExternalStatus::Failure));
        FetchUserName();
        SafeInvoke(callback, LoginExternalStatus::Success);
    });
}

std::optional<FacebookAuthRequest> FacebookAuthProvider::AuthRequest() {
    auto const token = FacebookSdk::Get().CurrentAccessToken();
    auto const id = token ? ReadNumber<std::int64_t>(token->UserId) : std::nullopt;
    if (!id) return std::nullopt;
    return FacebookAuthRequest{token->TokenString, *id};
}

void FacebookAuthProvider::LoginRequest(OnLogin success, OnError error) {
    auto const request = AuthRequest();
    request ? Service().LoginFacebook(*request, success, error) : ReportMissingData(error);
}

void FacebookAuthProvider::LinkRequest(bool force, OnText success, OnConflict conflict, OnError generalError) {
    auto const request = AuthRequest();
    request ? Service().LinkFacebook({*request, force}, success, conflict, generalError)
            : ReportMissingData(generalError);
}

void FacebookAuthProvider::UnlinkRequest(OnDone success, OnError error) {
    auto const request = AuthRequest();
    request ? Service().UnlinkFacebook(*request, success, error) : ReportMissingData(error);
}

}
