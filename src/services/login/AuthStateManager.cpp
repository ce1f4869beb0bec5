/*
 * Offers the run's one AuthState as free functions and keeps it in step with the stored token. The
 * functions differ in how they treat the disk: LoadAuthStateIfNull reads it when memory is empty,
 * ReloadAuthState replaces what memory holds, and lookups such as AuthenticatedWith take memory as
 * it stands.
 */
#include "services/login/AuthStateManager.h"

#include "engine/frame/RunState.h"
#include "services/login/AuthState.h"
#include "services/login/tokens/TokenHelper.h"

namespace Com::Tarv::Pelm::AuthStateManager {

static AuthState& Credentials() { return RunState<AuthState>(); }

// Empty counts as not loaded, so a player without credentials has the preferences read again at
// each call.
void LoadAuthStateIfNull() {
    if (!Credentials().Authenticated()) ReloadAuthState();
}

void ReloadAuthState() { Credentials().Load(); }

bool LoadTokenFromDisk() {
    ReloadAuthState();
    if (!TokenHelper::PersistedAuthTokenExists()) return false;
    if (Credentials().Authenticated()) return true;
    // A token without a credential belongs to nobody known here, so it is dropped from memory and
    // disk, and the start goes on as if none had been stored.
    TokenHelper::SetAuthToken(std::nullopt);
    DeleteAuthInfo();
    return false;
}

bool AuthenticatedWith(IAuthProvider const& provider) { return Credentials().Find(provider); }

std::string CredentialFor(IAuthProvider const& provider) {
    return AuthenticatedWith(provider) ? Credentials().Find(provider)->Id : "";
}

std::string StoredPlayerNameFor(IAuthProvider const& provider) {
    return AuthenticatedWith(provider) ? Credentials().Find(provider)->PlayerName : "";
}

bool AuthenticatedWithTypeAndIdentifier(IAuthProvider const& provider, std::string const& credentialIdentifier) {
    // After Reset this brings the stored credentials back, which StoreAuthInfo relies on.
    LoadAuthStateIfNull();
    return AuthenticatedWith(provider) && CredentialFor(provider) == credentialIdentifier;
}

bool CredentialTokenExistsForProvider(IAuthProvider const& provider) {
    // The token is not kept by provider, so the credential has to be asked for as well.
    return TokenHelper::PersistedAuthTokenExists() && AuthenticatedWith(provider);
}

IAuthProvider* GetMostRecentCredential() {
    LoadAuthStateIfNull();
    return Credentials().GetMostRecentCredential();
}

void AddCredentialStandalone(IAuthProvider const& provider, std::string const& credential) {
    // An empty credential would make the state count as authenticated. The empty name lets
    // AddNewCredential take the provider's.
    if (!credential.empty()) Credentials().AddNewCredential(provider, credential, "");
}

void UpdateAuthStateAfterSignIn(IAuthProvider const& provider, std::string const& credential) {
    // Reloaded first, so the new credential joins those on disk.
    ReloadAuthState();
    AddCredentialStandalone(provider, credential);
}

void StorePlayerNameForPlatform(IAuthProvider const& provider, std::string const& playerName) {
    LoadAuthStateIfNull();
    Credentials().SetPlayerNameForProvider(provider, playerName);
}

void RemoveCredential(IAuthProvider const& provider) { Credentials().RemoveCredential(provider); }

void DeleteAuthInfo() {
    TokenHelper::DeletePersistAuthToken();
    Credentials().RemoveAllCredentials();
}

// Memory only: the next LoadAuthStateIfNull brings back what is stored.
void Reset() { Credentials().Reset(); }

}
