// The game's side of the login library: it starts it, tells with which providers the player is signed in, chooses the
// name and picture to show, and keeps a guest's way back to his account in the data that follows him.
#pragma once
#include "core/BasicSingleton.h"
#include "services/authentication/AuthProvidersHolder.h"
#include "services/authentication/AuthUserData.h"
#include "services/login/Auth.h"
#include "services/login/linking/IProfileSelector.h"
#include "services/login/tokens/AuthRefresher.h"

class QzoAuthService : public BasicSingleton<QzoAuthService> {
public:
    using Provider = Com::Tarv::Pelm::IAuthProvider;
    using Status = Com::Tarv::Pelm::Auth::AuthenticationStatus;
    using ProfileSelector = std::shared_ptr<Com::Tarv::Pelm::IProfileSelector>;

    static constexpr char const* STORED_GUEST_AUTH_CREDENTIAL = "stored_guest_auth_credential";
    static constexpr char const* STORED_GUEST_NAME = "stored_guest_name";

    // The selector decides between two accounts that want one credential.
    void Initialize(std::shared_ptr<Sprite const> defaultAvatar, ProfileSelector conflictSelector);
    // Only reads what is stored.
    void Load();
    void LoadAndAuthenticateIfAble(Callback onAuthSuccess, Callback onAuthFailure, Callback onAuthProvidersLoaded);
    bool Loaded() const;

    Status AuthStatus() const;
    bool IsAuthenticated() const { return AuthTokenInfo::IsAuthenticated(); }
    std::string UserId() const { return AuthUserData::UserId(); }
    bool AuthenticatedAsGuest() const;
    bool AuthenticatedAsGuestOnly() const;
    bool AuthenticatedWith(Provider const& provider) const;
    // The account that the device is signed in to there is the one that is linked.
    bool IsFullyAuthValidated(Provider const& provider) const;
    bool CanUnlink(Provider const& provider) const;
    Provider& NativeAuthProvider() const { return AuthProvidersHolder::Native(); }
    bool AppleSignInIsSupported() const { return AuthProvidersHolder::Apple().Available(); }

    std::string GetCredential(Provider const& provider) const;
    Provider* GetAuthProviderWithMostRecentCredential() const;
    std::string StoredPlayerNameForPlatform(Provider const& provider) const;
    void StorePlayerNameForPlatform(Provider const& provider, std::string const& name);

    void ReattemptAuth(Callback success, Callback failure);
    void RefreshAuthToken(Com::Tarv::Pelm::AuthRefresher::OnComplete callback);
    void InvalidateAuthToken(bool invalidateRefreshTokenAsWell);
    // Token and credentials stay.
    void Unauthenticate();
    void SignoutAllAccounts();

    // These need the player's data.
    void UpdateAuthStateAfterSignIn();
    void UpdateUserDataToBest();
    void UpdateGuestUserNameIfNecessary();
    // Before a guest signs in by hand: one whose sign-in data was lost comes back to his account.
    void RestoreGuestCredential();
    void EnsureGuestCredentialExists();
    // Another device may have disconnected an account since, also because the person wants to be forgotten.
    void ForgetLostLinks();
    void StoreGuestInfo(std::string const& credential, std::string const& guestName);
    // No conflict is resolved meanwhile.
    bool GuestLinkInProgress() const { return guestLinkInProgress; }

private:
    friend class BasicSingleton<QzoAuthService>;
    QzoAuthService() = default;

    void BackUpGuest(std::string const& storedCredential);
    void LinkNewGuest();

    std::shared_ptr<Com::Tarv::Pelm::GooglePlayHelper> googlePlay;
    ProfileSelector profileSelector;
    bool guestLinkInProgress = false;
};
