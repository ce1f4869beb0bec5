// The player's credentials, at most one for each provider. Every change is on disk at once: a guest's credential is his
// only way back to his account.
#pragma once
#include "core/collections/OrderedMap.h"
#include "services/login/CredentialData.h"

namespace Com::Tarv::Pelm {

class IAuthProvider;

class AuthState {
public:
    static constexpr char const* USER_DATA_PREFIX = "credential_";

    // From the preferences.
    void Load();
    // In memory only.
    void Reset() { credentials.clear(); }

    bool Authenticated() const { return !credentials.empty(); }
    CredentialData const* Find(IAuthProvider const& provider) const;
    // Of two equally old ones the first; none without credentials.
    IAuthProvider* GetMostRecentCredential() const;

    // A provider that has one keeps it.
    void AddNewCredential(IAuthProvider const& provider, std::string const& credentialId,
                          std::string const& playerName);
    void SetPlayerNameForProvider(IAuthProvider const& provider, std::string const& playerName);
    void RemoveCredential(IAuthProvider const& provider);
    void RemoveAllCredentials();

private:
    void Save(IAuthProvider const& provider) const;

    OrderedMap<std::string, CredentialData> credentials; // by provider name
};

}
