#include "services/login/providers/SignInWithAppleAuthProvider.h"

#include "services/login/ApiClient.h"
#include "services/login/AuthStateManager.h"
#include "services/social/platforms/AppleSignInService.h"

namespace Com::Tarv::Pelm {

static std::optional<AppleSignInService::UserInfo> AppleUser() { return AppleSignInService::Get().LoggedInUser(); }

SignInWithAppleAuthProvider& SignInWithAppleAuthProvider::Instance() { return Single<SignInWithAppleAuthProvider>(); }

std::string SignInWithAppleAuthProvider::IdToken() const { return AppleUser() ? AppleUser()->IdToken : ""; }

bool SignInWithAppleAuthProvider::Available() const { return AppleSignInService::Get().IsSupported(); }

bool SignInWithAppleAuthProvider::LoggedIn() const { return AppleUser() || authorizedThroughSignInWithApple; }

std::string SignInWithAppleAuthProvider::UserName() const { return AppleUser() ? AppleUser()->DisplayName : ""; }

std::string SignInWithAppleAuthProvider::Credential() const {
    return AppleUser() ? AppleUser()->UserId : AuthStateManager::CredentialFor(*this);
}

void SignInWithAppleAuthProvider::LoginExternal(OnLoginExternal callback) {
    auto const finish = [=, this](bool authorized) {
        authorizedThroughSignInWithApple |= authorized;
        SafeInvoke(callback, authorized ? LoginExternalStatus::Success : LoginExternalStatus::Failure);
    };
    if (Credential().empty()) return AppleSignInService::Get().LogIn(finish);
    AppleSignInService::Get().GetCredentialState(Credential(), [finish](bool authorized) {
        authorized ? finish(true) : AppleSignInService::Get().LogIn(finish);
    });
}

void SignInWithAppleAuthProvider::EnsureLoggedIn(std::function<void(bool)> const& then) {
    AppleUser() ? then(true) : AppleSignInService::Get().LogIn(then);
}

void SignInWithAppleAuthProvider::LoginRequest(OnLogin success, OnError error) {
    EnsureLoggedIn([=, this](bool loggedIn) {
        loggedIn ? Service().LoginApple(IdToken(), success, error) : ReportMissingData(error);
    });
}

void SignInWithAppleAuthProvider::LinkRequest(bool force, OnText success, OnConflict conflict, OnError generalError) {
    if (!AppleUser()) return ReportMissingData(generalError);
    Service().LinkApple({{IdToken()}, force}, success, conflict, generalError);
}

void SignInWithAppleAuthProvider::UnlinkRequest(OnDone success, OnError error) {
    EnsureLoggedIn([=, this](bool loggedIn) {
        if (loggedIn)
            Service().UnlinkApple({{IdToken()}, false}, success, error);
        else
            SafeInvoke(error, HttpHeaders(), 0, "Could not Log in with Sign in with Apple");
    });
}

}
