/*
 * Drives the sign-in through a status, two setup callbacks and a count of sign-outs, all kept in
 * the run state. The full Load makes the client, reads the credentials and starts the providers;
 * AuthenticateWithProvidersWhenReady then renews a stored token. If that fails,
 * AuthenticateWithProviders turns to the providers. A provider that has signed in calls
 * StoreAuthInfo, which records the credential and passes the token to SetupAccessToken, where the
 * status becomes Authenticated.
 */
#include "services/login/Auth.h"

#include "core/time/QzoSystemTime.h"
#include "engine/frame/Guard.h"
#include "services/login/ApiClient.h"
#include "services/login/AuthStateManager.h"
#include "services/login/CallbackManager.h"
#include "services/login/LoginTracker.h"
#include "services/login/ServerTimeAdjusterWithCallbacks.h"
#include "services/login/linking/LinkingHelper.h"
#include "services/login/providers/GooglePlayAuthProvider.h"
#include "services/login/providers/ProvidersStorage.h"
#include "services/login/tokens/RefreshManager.h"
#include "services/login/tokens/TokenHelper.h"

namespace Com::Tarv::Pelm::Auth {
namespace {

using Status = AuthenticationStatus;

struct Library {
    bool loaded = false;
    Status status = Status::None;
    Callback onProvidersLoaded;
    Callback onSetupSuccess;
    Callback onSetupFailure;
    int signOuts = 0;
};
Library& State() { return RunState<Library>(); }

// The slot is emptied before the callback runs, so a callback that calls back into the library
// can't set itself off again.
void CallSuccessfullyLoadedCallback() { SafeInvoke(std::exchange(State().onSetupSuccess, {})); }
void CallOnFailedToLoadCallback() { SafeInvoke(std::exchange(State().onSetupFailure, {})); }

void BecomeAuthenticated() {
    // Set before the callbacks, so that one that asks AuthStatus already sees Authenticated.
    State().status = Status::Authenticated;
    CallSuccessfullyLoadedCallback();
    CallbackManager::CallCallbacksWithType(CallbackType::OnFetchedAuthToken);
}

void InitializeAuthProviders(LoadOptions const& options) {
    auto const linking = options.Linking ? options.Linking : std::make_shared<LinkingHelper>();
    // Handed over before the loop, so that the helper is in place when the provider starts.
    GooglePlayAuthProvider::Instance().SetGooglePlayHelper(options.GooglePlay);
    for (IAuthProvider* provider : ProvidersStorage::Providers()) provider->Initialize(linking);
}

// Providers that aren't valid for the platform don't count; otherwise one that never starts there
// would hold up the sign-in for good.
bool ProvidersAreReady() {
    return std::ranges::all_of(ProvidersStorage::Providers(), [](IAuthProvider const* provider) {
        return !provider->ValidForPlatform() || provider->Initialized();
    });
}

void OnStartUpRefreshFinished(AuthRefreshStatus refresh) {
    if (refresh == AuthRefreshStatus::Refreshed) return BecomeAuthenticated();
    // A sign-in that began or ended while the renewal was on its way takes precedence, and no
    // second one is started.
    if (AuthStatus() == Status::Authenticating || AuthStatus() == Status::Authenticated) return;
    AuthenticateWithProviders([](TarvAuthLoginResponse const* response) {
        // Only failure is handled, since success reaches the setup callback through
        // BecomeAuthenticated. When no provider could start, the failure callback has already run
        // and its slot is empty, so this does nothing more.
        if (!response) CallOnFailedToLoadCallback();
    });
}

}

void Load(std::unique_ptr<Tarv::ApiClient::IApiConfig> pelmConfig, LoadOptions options) {
    // The callbacks and the client are in place before the providers start, because a provider may
    // report while it is being initialized.
    State().onSetupSuccess = options.OnPelmSetupSuccess;
    State().onSetupFailure = options.OnPelmSetupFailure;
    State().onProvidersLoaded = options.OnProvidersInitialized;
    ApiClient::Instantiate(std::move(pelmConfig));
    AuthStateManager::LoadAuthStateIfNull();
    // Providers that are ready at once report while the status does not wait for them yet, so the token is renewed
    // once.
    State().status = Status::Initializing;
    InitializeAuthProviders(options);
    State().status = Status::WaitingForProviderInit;
    State().loaded = true;
    // Makes up for reports that were passed over during Initializing. If a provider is still
    // starting, this returns early and that provider's own report tries again.
    AuthenticateWithProvidersWhenReady();
}

// Makes no client and starts no provider, so unless a client exists already,
// AuthenticateWithProviders ends at once in failure.
void Load() {
    AuthStateManager::LoadAuthStateIfNull();
    State().status = Status::Unauthenticated;
    State().loaded = true;
}

bool Loaded() { return State().loaded; }

AuthenticationStatus AuthStatus() { return State().status; }

std::string UserName() {
    for (IAuthProvider const* provider : ProvidersStorage::ProfileDecorationsPrioritySortedProviders())
        if (provider->Authenticated() && !provider->UserName().empty()) return provider->UserName();
    return {};
}

bool FullyAuthenticatedWith(IAuthProvider const& provider) { return provider.LoggedIn() && provider.Authenticated(); }

void ReattemptAuth(Callback successCallback, Callback failureCallback, bool preserveExistingAuthCallbacks) {
    // Dropped before the attempt, because it may end at once and would then run them.
    if (!preserveExistingAuthCallbacks) State().onSetupSuccess = State().onSetupFailure = {};
    AuthenticateWithProviders([=](TarvAuthLoginResponse const* response) {
        if (!response && preserveExistingAuthCallbacks) CallOnFailedToLoadCallback();
        SafeInvoke(response ? successCallback : failureCallback);
    });
}

void AuthenticateWithProviders(IAuthProvider::OnAuthenticated const& callback) {
    bool started = false;
    for (IAuthProvider* provider : ProvidersStorage::Providers()) {
        // Without a client every provider is skipped, and the call ends as a failure below.
        if (!ApiClient::Instance() || !provider->Authenticated() || !provider->ReadyForReAuth()) continue;
        // The first provider that can sign in finds `started` false and carries the callback. With
        // three able ones, the first calls Authenticate, the second and third only LoginExternal.
        if (std::exchange(started, true)) {
            provider->LoginExternal({});
            continue;
        }
        // Set before the call, so that a provider that finishes at once has the last word on the
        // status.
        State().status = Status::Authenticating;
        provider->Authenticate(callback);
    }
    if (started) return;
    // Nothing was started, so no provider will answer. The caller hears null at once, and the
    // status stays as it was.
    CallOnFailedToLoadCallback();
    SafeInvoke(callback, nullptr);
}

// Providers are compared by address. With two linked ones that are unlinkable, either may go; once
// one is gone, the other finds no companion and has to stay. Whether the given provider is itself
// linked is checked in UnlinkAccount.
bool CanUnlink(IAuthProvider const& provider) {
    return provider.Unlinkable() && std::ranges::any_of(ProvidersStorage::Providers(), [&](IAuthProvider const* other) {
               return other != &provider && other->Unlinkable() && other->Authenticated();
           });
}

void UnlinkAccount(IAuthProvider& provider, IAuthProvider::OnUnlinked callback) {
    if (!CanUnlink(provider))
        SafeInvoke(callback, UnlinkStatus::NotUnlinkableError);
    else if (!provider.Authenticated())
        SafeInvoke(callback, UnlinkStatus::NotAuthenticatedError);
    else
        provider.UnlinkAccount(std::move(callback));
}

void MarkUnauthenticated() { State().status = Status::Unauthenticated; }

int SignOutCount() { return State().signOuts; }

void SignOutOfAllAccounts() {
    // Counted first, so that whatever runs during the steps below already sees the new number.
    ++State().signOuts;
    MarkUnauthenticated();
    TokenHelper::SetAuthToken(std::nullopt);
    AuthStateManager::DeleteAuthInfo();
}

void AuthenticateWithProvidersWhenReady() {
    if (AuthStatus() != Status::WaitingForProviderInit) return;
    // Stands before the readiness test, so the credentials are read again at each report, even
    // while other providers are still starting.
    bool const hasToken = AuthStateManager::LoadTokenFromDisk();
    if (!ProvidersAreReady()) return;
    if (hasToken) {
        RefreshManager::Instance().Initialize();
        RefreshManager::Instance().ForceRefresh(OnStartUpRefreshFinished, true);
    } else
        MarkUnauthenticated();

    // Does not wait for the renewal asked for above, whose result may come later through
    // OnStartUpRefreshFinished.
    if (Utilities::SystemTime::IsOnline()) return void(SafeInvoke(State().onProvidersLoaded));
    MarkUnauthenticated();
    CallOnFailedToLoadCallback();
}

void StoreAuthInfo(TarvAuthLoginResponse const& response, IAuthProvider const& provider, bool autoRefresh) {
    // The service's credential goes before the provider's own, as for a new guest, who had none to
    // send.
    std::string const credential = response.Credential.empty() ? provider.Credential() : response.Credential;
    // Emptying the memory makes the next check load the credentials from the preferences, so the
    // comparison is with what is stored.
    if (AuthStatus() == Status::Unauthenticated) AuthStateManager::Reset();
    if (!AuthStateManager::AuthenticatedWithTypeAndIdentifier(provider, credential))
        AuthStateManager::UpdateAuthStateAfterSignIn(provider, credential);
    Guard("the server's time", [&] { ServerTimeAdjusterWithCallbacks::UpdateServerTime(response, true); });
    LoginTracker::MarkLogIn();
    // Comes last because it runs callbacks, which then find the credential recorded.
    SetupAccessToken(TarvAuthToken(Utilities::EnvironmentManager::ActiveEnvironment, response), autoRefresh);
}

void SetupAccessToken(std::optional<TarvAuthToken> const& token, bool autoRefresh) {
    TokenHelper::SetAuthToken(token);
    if (!token) {
        MarkUnauthenticated();
        return CallOnFailedToLoadCallback();
    }
    // Stands before BecomeAuthenticated, so the refresh manager is initialized when the callbacks
    // run.
    if (autoRefresh) RefreshManager::Instance().Initialize();
    BecomeAuthenticated();
}

}
