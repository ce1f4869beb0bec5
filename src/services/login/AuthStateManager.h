// The one set of credentials of the running game.
#pragma once
#include <string>

namespace Com::Tarv::Pelm {

class IAuthProvider;

namespace AuthStateManager {

// Also when the loaded set is empty.
void LoadAuthStateIfNull();
void ReloadAuthState();
// True when a token and a credential are stored. A token without any credential is deleted.
bool LoadTokenFromDisk();

// These three never load; the texts are empty without a credential.
bool AuthenticatedWith(IAuthProvider const& provider);
std::string CredentialFor(IAuthProvider const& provider);
std::string StoredPlayerNameFor(IAuthProvider const& provider);

bool AuthenticatedWithTypeAndIdentifier(IAuthProvider const& provider, std::string const& credentialIdentifier);
bool CredentialTokenExistsForProvider(IAuthProvider const& provider);
IAuthProvider* GetMostRecentCredential();

// An empty credential is refused, and a provider that has one keeps it.
void AddCredentialStandalone(IAuthProvider const& provider, std::string const& credential);
void UpdateAuthStateAfterSignIn(IAuthProvider const& provider, std::string const& credential);
void StorePlayerNameForPlatform(IAuthProvider const& provider, std::string const& playerName);

void RemoveCredential(IAuthProvider const& provider);
// The stored token and every credential.
void DeleteAuthInfo();
// In memory only.
void Reset();

}
}
