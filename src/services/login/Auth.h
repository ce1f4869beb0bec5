// The login library: whether the player is signed in, and how he gets there without being asked. At the start it waits
// for its providers, then renews the stored token, or signs in again with the first provider that can.
#pragma once
#include "core/Callback.h"
#include "services/login/providers/IAuthProvider.h"
#include "services/login/tokens/TarvAuthToken.h"

namespace Com::Tarv::ApiClient {
class IApiConfig;
}

namespace Com::Tarv::Pelm {

class GooglePlayHelper;

namespace Auth {

// Anything but Authenticated is not signed in. A sign-in that fails leaves it at Authenticating.
enum class AuthenticationStatus {
    None,
    WaitingForProviderInit,
    Initializing,
    Unauthenticated,
    Authenticating,
    AuthenticationFailed,
    Authenticated,
    Cancelled,
};

struct LoadOptions {
    std::shared_ptr<GooglePlayHelper> GooglePlay{};
    std::shared_ptr<LinkingHelper> Linking{}; // without one, conflicts are not resolved
    // Each of these two runs once at most, and one may still run after the other.
    Callback OnPelmSetupSuccess{};
    Callback OnPelmSetupFailure{};
    Callback OnProvidersInitialized{}; // not while the device is offline
};

void Load(std::unique_ptr<Tarv::ApiClient::IApiConfig> pelmConfig, LoadOptions options);
// Only reads the stored credentials.
void Load();
bool Loaded();

AuthenticationStatus AuthStatus();
// The best name that a linked provider knows; empty when none does.
std::string UserName();
bool FullyAuthenticatedWith(IAuthProvider const& provider);

// Signs in again without asking the player. Exactly one of the two callbacks runs, whatever other attempts are made
// meanwhile; those given to `Load` run before it, or are dropped.
void ReattemptAuth(Callback successCallback, Callback failureCallback, bool preserveExistingAuthCallbacks);
void AuthenticateWithProviders(IAuthProvider::OnAuthenticated const& callback);

// Another provider that is no guest must stay.
bool CanUnlink(IAuthProvider const& provider);
void UnlinkAccount(IAuthProvider& provider, IAuthProvider::OnUnlinked callback);
// Token and credentials stay.
void MarkUnauthenticated();
void SignOutOfAllAccounts();
// When it has changed while an answer was on its way, that answer is about a player who has left.
int SignOutCount();

// For the providers: one has finished its start, and one has signed in with the service.
void AuthenticateWithProvidersWhenReady();
void StoreAuthInfo(TarvAuthLoginResponse const& response, IAuthProvider const& provider, bool autoRefresh);
void SetupAccessToken(std::optional<TarvAuthToken> const& token, bool autoRefresh);

}
}
