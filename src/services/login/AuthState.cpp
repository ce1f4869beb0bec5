/*
 * Holds the credentials in memory and mirrors them in the preferences, one entry under each
 * provider's UserDataKey. Save writes what the map holds for a provider, or deletes the entry when
 * it holds nothing, so the map has to be changed before Save is called.
 */
#include "services/login/AuthState.h"

#include "core/time/QzoSystemTime.h"
#include "engine/frame/Guard.h"
#include "engine/services/Preferences.h"
#include "services/login/providers/ProvidersStorage.h"

namespace Com::Tarv::Pelm {

void AuthState::Load() {
    Reset();
    for (IAuthProvider const* provider : ProvidersStorage::Providers()) {
        if (!Preferences::Has(provider->UserDataKey())) continue;
        // Text that doesn't parse is passed over: the provider then counts as having no
        // credential, and the entry stays on disk.
        if (auto const data = CredentialData::Parse(Preferences::GetText(provider->UserDataKey())))
            credentials[provider->ProviderName()] = *data;
    }
}

CredentialData const* AuthState::Find(IAuthProvider const& provider) const {
    return credentials.get_if(provider.ProviderName());
}

IAuthProvider* AuthState::GetMostRecentCredential() const {
    IAuthProvider* mostRecent = nullptr;
    DateTime latest = Utilities::SystemTime::Epoch();
    for (auto const& [name, data] : credentials) {
        // Only a strictly later time wins: of 5, 9 and 9 the second is chosen. A credential dated
        // at the epoch or before is not chosen at all.
        if (data.TimeAdded <= latest) continue;
        latest = data.TimeAdded;
        mostRecent = ProvidersStorage::GetProviderByName(name);
    }
    return mostRecent;
}

void AuthState::AddNewCredential(IAuthProvider const& provider, std::string const& credentialId,
                                 std::string const& playerName) {
    if (Find(provider)) return;
    CredentialData data{credentialId, Utilities::SystemTime::Now(),
                        playerName.empty() ? provider.UserName() : playerName};
    // Without a given name the provider's own was taken, so the entry may still hold an empty one
    // until SetPlayerNameForProvider fills it.
    credentials[provider.ProviderName()] = std::move(data);
    Save(provider);
}

void AuthState::SetPlayerNameForProvider(IAuthProvider const& provider, std::string const& playerName) {
    // An unchanged name costs no write.
    if (!Find(provider) || Find(provider)->PlayerName == playerName) return;
    credentials[provider.ProviderName()].PlayerName = playerName;
    Save(provider);
}

void AuthState::RemoveCredential(IAuthProvider const& provider) {
    if (credentials.erase(provider.ProviderName())) Save(provider);
}

void AuthState::RemoveAllCredentials() {
    Reset();
    // Goes through all providers, not just those in the map, so entries that were never loaded or
    // didn't parse are deleted too.
    for (IAuthProvider const* provider : ProvidersStorage::Providers()) Save(*provider);
}

void AuthState::Save(IAuthProvider const& provider) const {
    if (CredentialData const* data = Find(provider))
        Preferences::SetText(provider.UserDataKey(), data->Write());
    else
        Preferences::Delete(provider.UserDataKey());
    Guard("saving a credential", Preferences::Save);
}

}
