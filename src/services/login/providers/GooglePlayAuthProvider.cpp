#include "services/login/providers/GooglePlayAuthProvider.h"

#include "services/login/ApiClient.h"
#include "services/login/Auth.h"
#include "services/login/UserAvatar.h"

namespace Com::Tarv::Pelm {

GooglePlayAuthProvider& GooglePlayAuthProvider::Instance() { return Single<GooglePlayAuthProvider>(); }

void GooglePlayAuthProvider::SetAvatarAsActive() {
    if (LoggedIn() && googlePlayHelper) UserAvatar::WriteUserAvatarToDisk(googlePlayHelper->GetUserAvatar().get());
}

void GooglePlayAuthProvider::FetchAuth(OnLoginExternal callback) {
    if (!googlePlayHelper) return void(SafeInvoke(callback, LoginExternalStatus::Failure));
    googlePlayHelper->RequestServerSideAccess(false, [=, this](std::string const& code) {
        if (!code.empty()) authCode = code;
        SafeInvoke(callback, code.empty() ? LoginExternalStatus::Failure : LoginExternalStatus::Success);
    });
}

GooglePlayAuthRequest GooglePlayAuthProvider::AuthRequest() const {
    return {authCode, UserName().empty() ? Auth::UserName() : UserName()};
}

void GooglePlayAuthProvider::LoginRequest(OnLogin success, OnError error) {
    if (authCode.empty()) return ReportMissingData(error);
    Service().LoginGooglePlay(AuthRequest(), success, error);
}

void GooglePlayAuthProvider::LinkRequest(bool force, OnText success, OnConflict conflict, OnError generalError) {
    if (authCode.empty()) return ReportMissingData(generalError);
    Service().LinkGooglePlay({AuthRequest(), force}, success, conflict, generalError);
}

void GooglePlayAuthProvider::UnlinkRequest(OnDone success, OnError error) {
    if (authCode.empty()) return ReportMissingData(error);
    Service().UnlinkGooglePlay({AuthRequest(), false}, success, error);
}

}
