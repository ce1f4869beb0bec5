// Who is signed in, and what this build and device are.
#include "app/Quizora.h"
#include "core/device/DeviceInformation.h"
#include "core/time/QzoSystemTime.h"
#include "core/web/BuildSettings.h"
#include "data/targeting/ABAssignments.h"
#include "debug/commands/CommandTables.h"
#include "engine/services/Browser.h"
#include "engine/services/Device.h"
#include "engine/services/Preferences.h"
#include "player/PlayerStats.h"
#include "services/ads/library/BuildSettings.h"
#include "services/ads/network/AdNetwork.h"
#include "services/authentication/QzoAuthService.h"
#include "services/login/AuthStateManager.h"
#include "services/login/CredentialData.h"
#include "services/login/tokens/TokenHelper.h"
#include "ui/dialogs/ModalView.h"

using AuthProvidersHolder::AuthProviderType;

// The names by which a provider can be typed as a command's argument. ReadMember also takes a
// number, but only one that has a name, so a new provider needs a row here before the console
// accepts it.
template <> struct Names<AuthProviderType> {
    static constexpr std::pair<AuthProviderType, std::string_view> entries[]{
        {AuthProviderType::Guest, "Guest"},           {AuthProviderType::Facebook, "Facebook"},
        {AuthProviderType::GameCenter, "GameCenter"}, {AuthProviderType::GooglePlay, "GooglePlay"},
        {AuthProviderType::Apple, "Apple"},
    };
};

namespace ConsoleCommands {
namespace {

// The credential opens the account, so no report shows it.
Json ProviderReport(AuthProviderType type) {
    // Three commands share this report, under two different argument names, so a change to its
    // fields shows in all of them. Of the credential it tells only whether there is one.
    auto const& provider = AuthProvidersHolder::GetAuthProviderWithType(type);
    auto const& service = QzoAuthService::Instance();
    return Json::Object()
        .Set("provider", provider.ProviderName())
        .Set("available", provider.Available())
        .Set("authenticated", service.AuthenticatedWith(provider))
        .Set("fully_validated", service.IsFullyAuthValidated(provider))
        .Set("can_unlink", service.CanUnlink(provider))
        .Set("has_credential", !service.GetCredential(provider).empty())
        .Set("player_name", service.StoredPlayerNameForPlatform(provider));
}

// The sign-in is kept in memory, too: the game must read the new one, and begin again at its splash.
void SetGuestCredential(std::string const& guestCredential) {
    using namespace Com::Tarv::Pelm;
    // The order of the steps counts. The new credential has to be in the preferences, and the old
    // token replaced, before the sign-in state is reloaded; the restart comes last, so that the
    // splash begins with the new state.
    CredentialData const credential{guestCredential, QzoSystemTime::Now(), ""};
    Preferences::SetText(AuthProvidersHolder::Guest().UserDataKey(), credential.Write());
    // Built from an empty login response, this token carries nothing over from the account that
    // was signed in before.
    TokenHelper::SetAuthToken(TarvAuthToken(TarvAuthToken::EnvironmentName::staging, TarvAuthLoginResponse()));
    AuthStateManager::ReloadAuthState();
    Quizora::Instance().ForceRestart();
}

}

ConsoleTable AccountCommands() {
    // Gather calls this function once for begin() and once for end(), and both must point into the
    // same array. Being static, the rows are built once and outlive the call.
    static ConsoleCommand const commands[]{
        {"Bridge", "", "Open bridge to user page",
         [] {
             // The page is looked up on the host of the environment that is active now, so the
             // same user id leads to another page after a change of environment.
             auto const& environment = Com::Tarv::BuildScripts::BuildSettings::GetActiveEnvironment();
             Browser::Open(environment.host + "/users/" + AuthUserData::UserId());
         }},
        {"SetGuestCredential", "guestCredential=", "Restore Guest Credential (enter either slot number or credential",
         SetGuestCredential},
        {"PrintBuildVersion", "", "Print build revision", Com::Tarv::BuildScripts::BuildSettings::GitRevision},
        {"PrintUserId", "", "Print User Id", AuthUserData::UserId},
        {"PrintAdId", "", "Print Ad ID",
         [] {
             // Nothing waits for the fetch: it gets an empty callback, and the identifiers are
             // read straight after the call. The report therefore holds what is known at that
             // moment.
             Com::Tarv::ServicesPlugin::Device const device;
             device.FetchAsyncIdentifiersIfNecessary({});
             return device.Identifiers();
         }},
        {"PrintPurchaseStats", "", "Print purchase stats",
         [] { return PlayerStats::GetUserInstance()->GetNumDaysSinceLastSpend(QzoSystemTime::Now()); }},
        {"PrintAvgCorrect", "", "Print average payout tier",
         [] { return PlayerStats::GetUserInstance()->AverageFinalTierPercent; }},
        {"PrintAuthServiceInfoForProvider", "authProviderType", "Print Auth Service info for given Auth provider",
         ProviderReport},
        {"PrintAuthServiceAuthTokenInfo", "", "Print Auth Service auth token info", AuthTokenInfo::ToString},
        {"PrintAuthServiceAuthUserDataInfo", "", "Print Auth Service auth user data info", AuthUserData::ToString},
        {"ForceCloseModals", "", "Force Close All Modals",
         [] {
             // A scene without a ModalView has no dialogs to dismiss, and the command then does
             // nothing instead of failing.
             if (auto* const modals = InScene<ModalView>()) modals->ForceDismissAll();
         }},
        {"PrintAB", "", "Print A/B Assignments",
         [] {
             // The groups are held in a local so that begin() and end() belong to the same object.
             // The copy into a std::map puts the tests in the order of their names, and the
             // optional allows for one without a text.
             auto const groups = Com::Tarv::Trebbit::ABTests::ABGroups();
             return std::map<std::string, std::optional<std::string>>(groups.begin(), groups.end());
         }},
        {"LinkAuthProvider", "authProviderType force=false", "Link specified auth provider from current user",
         [](AuthProviderType authProviderType, bool force) {
             // The callback is empty, so the outcome of linking reaches nobody here, and the
             // console's empty report doesn't mean that it succeeded. PrintAuthProviderInfo shows
             // the state afterwards. Left out, force is false.
             AuthProvidersHolder::GetAuthProviderWithType(authProviderType).LinkAccount(force, {});
         }},
        {"UnlinkAuthProvider", "authProviderType", "Unlink specified auth provider from current user",
         [](AuthProviderType authProviderType) {
             // As with linking, the outcome is not reported. Whether the provider may be unlinked
             // is the "can_unlink" field of ProviderReport, which this command doesn't consult
             // itself.
             AuthProvidersHolder::GetAuthProviderWithType(authProviderType).UnlinkAccount({});
         }},
        {"PrintAuthProviderInfo", "authType", "Print info for specified auth provider", ProviderReport},
        {"PrintAuthStoreInfoForAuthProvider", "authType", "Print Auth store info for specified auth provider",
         ProviderReport},
        {"AuthStatus", "", "Get details about server connection",
         [] { return AuthTokenInfo::IsAuthenticated() ? "signed in" : "not signed in"; }},
        {"AuthForceTokenExpiration", "invalidateRefreshToken", "Expire the auth token",
         [](bool invalidateRefreshToken) { QzoAuthService::Instance().InvalidateAuthToken(invalidateRefreshToken); }},
    };
    return commands;
}

}
