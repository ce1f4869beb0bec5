/*
 * Connects the game to the login library: it starts it, answers questions about linked providers
 * and keeps name, picture and guest account in step. Initialize comes first, then
 * LoadAndAuthenticateIfAble, which hands on what Initialize prepared. Once the player's data is
 * there, the guest's credential and name are copied between the library's state and UserDataStore,
 * so that a lost sign-in can be restored from there. Changes to name, picture and links are
 * announced through EventManager.
 */
#include "services/authentication/QzoAuthService.h"

#include "core/flow/EventManager.h"
#include "core/flow/keys/AccountKeys.h"
#include "core/web/ServiceConfig.h"
#include "data/local/UserDataStore.h"
#include "data/settings/ABTests.h"
#include "data/sync/RemotePlayerDataManager.h"
#include "services/authentication/GooglePlayHelperImpl.h"
#include "services/authentication/GuestNameHelper.h"
#include "services/authentication/QzoAuthCallbackTranslator.h"
#include "services/login/ApiClient.h"
#include "services/login/AuthStateManager.h"
#include "services/login/UserAvatar.h"
#include "services/login/linking/ConflictResolver.h"
#include "services/login/linking/LinkingHelper.h"
#include "services/login/providers/FacebookAuthProvider.h"
#include "services/login/providers/GuestAuthProvider.h"
#include "services/login/providers/ProvidersStorage.h"
#include "services/login/tokens/RefreshManager.h"
#include "services/login/tokens/TokenHelper.h"
#include "services/profiles/QzoUserProfileService.h"

namespace Pelm = Com::Tarv::Pelm;
namespace AuthStateManager = Pelm::AuthStateManager;
using AuthProvidersHolder::Guest;

// LoadAndAuthenticateIfAble uses the helper and the selector that are set here. Before this call
// it would pass on a null helper and set up no conflict resolver.
void QzoAuthService::Initialize(std::shared_ptr<Sprite const> defaultAvatar, ProfileSelector conflictSelector) {
    profileSelector = std::move(conflictSelector);
    googlePlay = std::make_shared<GooglePlayHelperImpl>();
    googlePlay->Initialize();
    Pelm::UserAvatar::SetDefaultAvatar(std::move(defaultAvatar));
    QzoAuthCallbackTranslator::RegisterCallbacks();
}

void QzoAuthService::Load() { Pelm::Auth::Load(); }

void QzoAuthService::LoadAndAuthenticateIfAble(Callback onAuthSuccess, Callback onAuthFailure,
                                               Callback onAuthProvidersLoaded) {
    std::shared_ptr<Pelm::LinkingHelper> linking;
    // Linking stays null when there is no selector or the test is not active.
    if (profileSelector && ABTests::IsActive(ABTests::CONFLICT_RESOLVER))
        linking = std::make_shared<Pelm::LinkingHelper>(std::make_shared<Pelm::ConflictResolver>(
            Services::UserProfile::QzoUserProfileService::UserProfileClient(), profileSelector));
    Pelm::Auth::Load(std::make_unique<ServiceConfig>("/pelm"),
                     {.GooglePlay = googlePlay,
                      .Linking = linking,
                      .OnPelmSetupSuccess = std::move(onAuthSuccess),
                      .OnPelmSetupFailure = std::move(onAuthFailure),
                      .OnProvidersInitialized = std::move(onAuthProvidersLoaded)});
}

bool QzoAuthService::Loaded() const { return Pelm::Auth::Loaded(); }

// How the player is signed in.

QzoAuthService::Status QzoAuthService::AuthStatus() const { return Pelm::Auth::AuthStatus(); }

bool QzoAuthService::AuthenticatedAsGuest() const {
    return AuthStateManager::CredentialTokenExistsForProvider(Guest());
}

// Exactly one provider may have a credential, and it must be the guest. Guest and Facebook
// together count 2 and fail; Facebook alone counts 1 but fails the second check.
bool QzoAuthService::AuthenticatedAsGuestOnly() const {
    auto const linked = [](Provider* provider) {
        return AuthStateManager::CredentialTokenExistsForProvider(*provider);
    };
    return std::ranges::count_if(AuthProvidersHolder::AuthProviders(), linked) == 1 && AuthenticatedAsGuest();
}

bool QzoAuthService::AuthenticatedWith(Provider const& provider) const {
    return AuthStateManager::AuthenticatedWith(provider);
}

bool QzoAuthService::IsFullyAuthValidated(Provider const& provider) const {
    if (!provider.LoggedIn()) return false;
    // For Apple the link alone decides; the credential is not compared.
    if (&provider == &AuthProvidersHolder::Apple()) return AuthenticatedWith(provider);
    // For the others the credential the provider holds now is compared too, so being logged in
    // there with a second account gives false.
    return AuthStateManager::AuthenticatedWithTypeAndIdentifier(provider, provider.Credential());
}

bool QzoAuthService::CanUnlink(Provider const& provider) const { return Pelm::Auth::CanUnlink(provider); }

std::string QzoAuthService::GetCredential(Provider const& provider) const {
    return AuthStateManager::CredentialFor(provider);
}

QzoAuthService::Provider* QzoAuthService::GetAuthProviderWithMostRecentCredential() const {
    return AuthStateManager::GetMostRecentCredential();
}

std::string QzoAuthService::StoredPlayerNameForPlatform(Provider const& provider) const {
    return AuthStateManager::StoredPlayerNameFor(provider);
}

void QzoAuthService::StorePlayerNameForPlatform(Provider const& provider, std::string const& name) {
    AuthStateManager::StorePlayerNameForPlatform(provider, name);
}

// The token.

void QzoAuthService::ReattemptAuth(Callback success, Callback failure) {
    Pelm::Auth::ReattemptAuth(std::move(success), std::move(failure), false);
}

void QzoAuthService::RefreshAuthToken(Pelm::AuthRefresher::OnComplete callback) {
    Pelm::RefreshManager::Instance().ForceRefresh(std::move(callback), false);
}

void QzoAuthService::InvalidateAuthToken(bool invalidateRefreshTokenAsWell) {
    Pelm::TokenHelper::InvalidateAuthToken(invalidateRefreshTokenAsWell);
}

void QzoAuthService::Unauthenticate() { Pelm::Auth::MarkUnauthenticated(); }

void QzoAuthService::SignoutAllAccounts() {
    Pelm::Auth::SignOutOfAllAccounts();
    Pelm::UserAvatar::DeleteSavedAvatar();
}

// Name and picture.

// False when no provider is linked.
static bool ShowBestAvatar() {
    // The providers come sorted by priority, so the first authenticated one wins and the rest are
    // not asked.
    for (Pelm::IAuthProvider* provider : Pelm::ProvidersStorage::ProfileDecorationsPrioritySortedProviders())
        if (provider->Authenticated()) return provider->SetAvatarAsActive(), true;
    return false;
}

void QzoAuthService::UpdateAuthStateAfterSignIn() {
    // Null when there is no recent credential; then only the picture is dealt with.
    if (Provider const* provider = GetAuthProviderWithMostRecentCredential())
        AuthStateManager::UpdateAuthStateAfterSignIn(*provider, provider->Credential());
    // With no linked provider nothing sets a picture, so listeners are told to drop the old one.
    if (!ShowBestAvatar()) EventManager::Trigger(EventKeys::AvatarReset);
}

// The guest name is translated first, so that the event below carries the new one. Both events are
// raised even if nothing changed.
void QzoAuthService::UpdateUserDataToBest() {
    UpdateGuestUserNameIfNecessary();
    if (AuthenticatedWith(AuthProvidersHolder::Facebook())) Pelm::FacebookAuthProvider::Instance().FetchUserName();
    ShowBestAvatar();
    EventManager::Trigger(EventKeys::UserNameUpdate, AuthUserData::UserName());
    EventManager::Trigger(EventKeys::AvatarUpdate);
}

// Whoever has none yet gets the one he had, by `BackUpGuest`.
void QzoAuthService::UpdateGuestUserNameIfNecessary() {
    // The number survives a change of language: "Guest 4821" becomes "Gast 4821" when German is
    // set. An empty name is left alone here, since renaming it would draw a random number.
    std::string const name = AuthenticatedAsGuest() ? StoredPlayerNameForPlatform(Guest()) : "";
    if (!name.empty()) StorePlayerNameForPlatform(Guest(), GuestNameHelper::UpdateGuestUserNameIfNecessary(name));
}

// The guest's way back.

void QzoAuthService::RestoreGuestCredential() {
    AuthStateManager::AddCredentialStandalone(Guest(), UserDataStore::GetString(STORED_GUEST_AUTH_CREDENTIAL, ""));
    // The id is taken from the player's data, not from the token.
    Pelm::GuestAuthProvider::Instance().SetKnownUserId(
        UserDataStore::GetString(RemotePlayerDataManager::INVENTORY_OWNER, ""));
}

// There are three cases. With a guest credential only the backup is brought up to date; with
// neither credential nor backup a new guest is linked; with a backup alone the credential is put
// back from it. The backup is tested before linking, since a new guest would otherwise take the
// place of the old account.
void QzoAuthService::EnsureGuestCredentialExists() {
    std::string const backup = UserDataStore::GetString(STORED_GUEST_AUTH_CREDENTIAL, "");
    if (AuthenticatedAsGuest()) return BackUpGuest(backup);
    if (backup.empty()) return LinkNewGuest();
    AuthStateManager::AddCredentialStandalone(Guest(), backup);
    // Asked again, so that name and backup are touched only if the credential was really taken up.
    if (AuthenticatedAsGuest()) BackUpGuest(backup);
}

// Works in both directions: a name missing in the library's state is filled from the player's
// data, then credential and name are written back if they differ. The argument is the credential
// the data holds now; an empty one, as for a new guest, makes a real credential count as changed.
void QzoAuthService::BackUpGuest(std::string const& storedCredential) {
    std::string const storedName = UserDataStore::GetString(STORED_GUEST_NAME, "");
    if (StoredPlayerNameForPlatform(Guest()).empty()) {
        // With "Guest 4821" in the data that name returns, and as it then equals storedName, an
        // unchanged credential means no write. With no name there a random one is made and stored
        // below.
        StorePlayerNameForPlatform(Guest(),
                                   storedName.empty() ? GuestNameHelper::GenerateRandomGuestName() : storedName);
        EventManager::Trigger(EventKeys::UserNameUpdate, AuthUserData::UserName());
    }
    std::string const name = StoredPlayerNameForPlatform(Guest());
    if (GetCredential(Guest()) != storedCredential || name != storedName) StoreGuestInfo(GetCredential(Guest()), name);
}

void QzoAuthService::LinkNewGuest() {
    // Sets the flag and reads its old value in one step, so a second call during a link does not
    // create another guest.
    if (std::exchange(guestLinkInProgress, true)) return;
    Guest().LinkAccount(false, [this](Pelm::LinkStatus status) {
        // Cleared whatever the status, so that a failed link can be tried again.
        guestLinkInProgress = false;
        // The answer may come before the player's data is loaded. The backup is then left to a
        // later EnsureGuestCredentialExists, which finds the guest signed in.
        if (status == Pelm::LinkStatus::SUCCESS && UserDataStore::Loaded()) BackUpGuest("");
    });
}

void QzoAuthService::ForgetLostLinks() {
    // Without a guest credential, removing a link could leave no way in; with the guest alone
    // there is no link to lose.
    if (!AuthenticatedAsGuest() || AuthenticatedAsGuestOnly()) return;
    using Linked = Pelm::LinkedAccountsResponse;
    // The user id is captured now and compared when the answer comes, so that one player's list
    // never removes another's links.
    auto const hear = [this, player = UserId()](Linked const& linked) {
        auto const has = [&](Linked::Provider provider) { return std::ranges::count(linked.Providers, provider) > 0; };
        // Somebody always keeps the guest's way back.
        if (player != UserId() || !has(Linked::Provider::GUEST)) return;
        // Game Center and Apple are not compared, so their credentials stay whatever the answer
        // says.
        for (auto const& [provider, name] : {std::pair(&AuthProvidersHolder::Facebook(), Linked::Provider::FACEBOOK),
                                             std::pair(&AuthProvidersHolder::Native(), Linked::Provider::GOOGLE_PLAY)})
            if (AuthenticatedWith(*provider) && !has(name)) {
                // The credential goes first, because UpdateUserDataToBest chooses name and picture
                // by what is still linked. AuthUpdate comes last, when listeners can read the
                // finished state.
                AuthStateManager::RemoveCredential(*provider);
                UpdateUserDataToBest();
                EventManager::Trigger(EventKeys::AuthUpdate);
            }
    };
    Pelm::ApiClient::Instance()->GetLinkedAccountsProviders(hear, {}, {});
}

// Both are written together because BackUpGuest compares them as a pair.
void QzoAuthService::StoreGuestInfo(std::string const& credential, std::string const& guestName) {
    UserDataStore::Set(STORED_GUEST_AUTH_CREDENTIAL, credential);
    UserDataStore::Set(STORED_GUEST_NAME, guestName);
}
