#include "services/login/providers/AuthProviderBase.h"

#include "core/Failures.h"
#include "services/login/ApiClient.h"
#include "services/login/Auth.h"
#include "services/login/AuthState.h"
#include "services/login/AuthStateManager.h"
#include "services/login/CallbackManager.h"
#include "services/login/linking/LinkingHelper.h"

namespace Com::Tarv::Pelm {

std::string AuthProviderBase::UserDataKey() const { return AuthState::USER_DATA_PREFIX + ProviderName(); }

bool AuthProviderBase::Authenticated() const { return AuthStateManager::AuthenticatedWith(*this); }

void AuthProviderBase::Initialize(std::shared_ptr<LinkingHelper> helper) {
    linkingHelper = std::move(helper);
    if (!std::exchange(initProcessStarted, true)) StartUp();
}

void AuthProviderBase::StartUp() {
    if (Authenticated())
        LoginExternal([this](LoginExternalStatus) { FinishInitialization(); });
    else
        FinishInitialization();
}

void AuthProviderBase::FinishInitialization() {
    initialized = true;
    if (ValidForPlatform()) Auth::AuthenticateWithProvidersWhenReady();
}

void AuthProviderBase::Authenticate(OnAuthenticated onComplete) {
    auto const success = [=, this, signOuts = Auth::SignOutCount()](TarvAuthLoginResponse const& response) {
        if (signOuts != Auth::SignOutCount()) return FinishAuthentication(onComplete, nullptr);
        Auth::StoreAuthInfo(response, *this, true);
        OnSignedIn();
        FinishAuthentication(onComplete, &response);
    };
    auto const failure = [=, this](auto const&...) { FinishAuthentication(onComplete, nullptr); };
    LoginExternal([=, this](LoginExternalStatus status) {
        status == LoginExternalStatus::Success ? LoginRequest(success, failure) : failure();
    });
}

void AuthProviderBase::FinishAuthentication(OnAuthenticated const& onComplete, TarvAuthLoginResponse const* response) {
    SafeInvoke(onComplete, response);
    CallbackManager::CallCallbacksWithType(response ? CallbackType::OnAuthSuccess : CallbackType::OnAuthFailure, this);
}

void AuthProviderBase::LinkAccount(bool force, OnLinked onComplete) {
    if (!linkingHelper) return void(SafeInvoke(onComplete, LinkStatus::FAILURE));
    linkingHelper->LinkAccount(*this, force, std::move(onComplete));
}

void AuthProviderBase::UnlinkAccount(OnUnlinked onComplete) {
    if (!linkingHelper) return void(SafeInvoke(onComplete, UnlinkStatus::NotAuthenticatedError));
    linkingHelper->UnlinkAccount(*this, std::move(onComplete));
}

ApiClient& AuthProviderBase::Service() {
    if (!ApiClient::Instance()) throw InvalidOperation("The login library has not been loaded");
    return *ApiClient::Instance();
}

void AuthProviderBase::ReportMissingData(OnError const& error) {
    SafeInvoke(error, HttpHeaders(), 0, "Required data for this request is missing");
}

}
