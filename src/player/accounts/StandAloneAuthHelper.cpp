/*
 * Links outside accounts to the player's own, detaches them again, and sees to the one-time
 * Facebook reward. SignIn covers the screen, uploads the progress if it can and then links.
 * OnLinked either resets the game into the other account, if that was chosen in a conflict, or
 * shows the outcome and records a success. Flags in UserDataStore remember past sign-ins, and a
 * marker set before a first Facebook link lets NoteLinkedFacebook make up for a reward that was
 * cut off.
 */
#include "services/authentication/StandAloneAuthHelper.h"

#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/DialogKeys.h"
#include "data/local/Database.h"
#include "data/local/Transaction.h"
#include "data/local/UserDataStore.h"
#include "data/settings/SettingsStore.h"
#include "lobby/tutorial/FTUEManager.h"
#include "player/RemoteDataUpdater.h"
#include "player/User.h"
#include "player/accounts/AccountLinkConflictResolver.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "services/authentication/QzoAuthService.h"
#include "services/language/records/Translation.h"
#include "ui/dialogs/ConfirmationModalData.h"

namespace StandAloneAuthHelper {
namespace {

using Com::Tarv::Pelm::LinkStatus;
using Com::Tarv::Pelm::UnlinkStatus;
using namespace AuthProvidersHolder;

// These keys are stored with the player. Renaming one forgets what it recorded, and for Facebook
// that would open the way to a second reward.
constexpr char const* signedIntoFacebook = "signed_into_facebook";
constexpr char const* signedIntoNative = "signed_into_native";
constexpr char const* signedIntoApple = "signed_into_apple_signin";
constexpr char const* seenFacebookIncentive = "seen_facebook_incentive_popup";
constexpr char const* linkingFacebook = "linking_facebook";

ConfirmationModalData Message(std::string_view titleKey, std::string_view textKey) {
    return {.Title = TranslationStore::GetText(titleKey), .Description = TranslationStore::GetText(textKey)};
}

void ShowResult(ConfirmationModalData const& message) {
    EventManager::Trigger(EventKeys::HideFullscreenOverlay);
    EventManager::Trigger(EventKeys::ShowConfirmationModal, message);
}

// Providers are told apart by address, so this relies on each accessor returning the same object
// every time.
void RecordSignIn(Provider const& provider) {
    if (&provider == &Native()) UserDataStore::Set(signedIntoNative, true);
    if (&provider == &Apple()) UserDataStore::Set(signedIntoApple, true);
    if (&provider != &Facebook() || HasSignedIntoFacebook()) return;
    // Message and flag are committed together: the message alone could be sent again, and the flag
    // alone would cost the player his reward.
    Com::Tarv::Sqlite::Transaction transaction;
    MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewFacebookSignInReward());
    SetHasSignedIntoFacebook(true);
    transaction.Commit();
}

// Whoever is stopped between the link and its reward gets it at the next start.
void NoteLinkBegins(Provider const& provider) {
    if (&provider != &Facebook() || HasSignedIntoFacebook()) return;
    UserDataStore::Set(linkingFacebook, true);
    // Written out at once, since a marker that is still in memory would be lost with the process.
    Com::Tarv::Sqlite::Database::Flush();
}

// The games service would sign in to the old account again by itself.
void SwitchToAccountOf(Provider& provider) {
    // Accepts whatever arguments it is given, so it serves as the unlink's callback and as a plain
    // call. The unlink's status is ignored: the reset follows even if it failed.
    auto const reset = [&provider](auto...) { Quizora::Instance().FullGameReset(&provider); };
    if (Native().Authenticated() && Native().LoggedIn())
        Native().UnlinkAccount(reset);
    else
        reset();
}

void OnLinked(Provider& provider, LinkStatus status) {
    // Another device may have ended the session meanwhile.
    if (!Quizora::User) return;
    if (status == LinkStatus::CREDENTIAL_LINKED_TO_ANOTHER_USER &&
        AccountLinkConflictResolver::ConflictingAccountChosen())
        return SwitchToAccountOf(provider);
    ShowResult(GetModalDataForSignInStatus(status));
    // The reward is recorded before the marker goes, or an interruption between the two would lose
    // it. A failed link deletes the marker too, so it earns nothing later.
    if (status == LinkStatus::SUCCESS) RecordSignIn(provider);
    UserDataStore::Delete(linkingFacebook);
    QzoAuthService::Instance().UpdateUserDataToBest();
}

}

void SignIn(Provider& provider) {
    // Checked before the overlay and the marker, so that neither is left behind for a provider
    // that can't be used.
    if (!provider.Available()) return ShowResult(UnavailableMessage(provider));
    EventManager::Trigger(EventKeys::ShowFullscreenOverlay);
    NoteLinkBegins(provider);
    auto const link = [&provider] {
        provider.LinkAccount(false, [&provider](LinkStatus status) { OnLinked(provider, status); });
    };
    // The upload is an attempt only: link is passed for success and for failure, so a player whose
    // upload fails can still sign in.
    if (!RemoteDataUpdater::IsReadyForUpdate()) return link();
    // A conflict is decided by what the server knows of this account, which should be all that was earned here.
    RemoteDataUpdater::UploadPlayerData(link, link);
}

void SignOut(Provider& provider) {
    if (!QzoAuthService::Instance().CanUnlink(provider))
        return ShowResult(Message("auth.sign_out_error_title", "auth.sign_out_error_one_account"));
    EventManager::Trigger(EventKeys::ShowFullscreenOverlay);
    Com::Tarv::Pelm::Auth::UnlinkAccount(provider, [](UnlinkStatus status) {
        ShowResult(status == UnlinkStatus::Success ? Message("success", "auth.sign_out_success")
                                                   : Message("auth.sign_out_error_title", "generic_error"));
    });
}

// Needs a loaded Quizora::User by the time the level is compared. With a minimum of 5, a player at
// level 4 isn't asked and one at level 5 is, unless he has seen it before.
bool ShouldShowFBIncentiveModal() {
    return CanEarnFacebookReward() && !FTUEManager::IsActive() &&
           Quizora::User->Level >= SettingsStore::GetInt(Model::Settings::FB_INCENTIVE_POPUP_MIN_LEVEL) &&
           !HasSeenFBIncentiveModal();
}

bool HasSeenFBIncentiveModal() { return UserDataStore::GetBool(seenFacebookIncentive, false); }
void SetHasSeenFBIncentiveModal(bool value) { UserDataStore::Set(seenFacebookIncentive, value); }

// Being signed in now rules the reward out, and so does having been signed in earlier, so
// unlinking doesn't make it available again.
bool CanEarnFacebookReward() {
    return Facebook().Available() && !Facebook().Authenticated() && !HasSignedIntoFacebook();
}
bool HasSignedIntoFacebook() { return UserDataStore::GetBool(signedIntoFacebook, false); }
bool HasSignedIntoNative() { return UserDataStore::GetBool(signedIntoNative, false); }
bool HasSignedIntoAppleSignin() { return UserDataStore::GetBool(signedIntoApple, false); }
void SetHasSignedIntoFacebook(bool value) { UserDataStore::Set(signedIntoFacebook, value); }

void NoteLinkedFacebook() {
    bool const linked = Facebook().Authenticated();
    // Must come before the flag is set below, because RecordSignIn gives no reward once it stands.
    // An account found linked without the marker only gets the flag.
    if (linked && UserDataStore::Exists(linkingFacebook)) RecordSignIn(Facebook());
    SetHasSignedIntoFacebook(HasSignedIntoFacebook() || linked);
}

// Both kinds of conflict share one text; the remaining failures get the generic one.
ConfirmationModalData GetModalDataForSignInStatus(LinkStatus status) {
    if (status == LinkStatus::SUCCESS) return Message("success", "auth.sign_in_success");
    bool const conflict = status == LinkStatus::CREDENTIAL_LINKED_TO_ANOTHER_USER ||
                          status == LinkStatus::USER_LINKED_TO_ANOTHER_CREDENTIAL;
    return Message("auth.sign_in_error_title", conflict ? "auth.conflict" : "generic_error");
}

ConfirmationModalData UnavailableMessage(Provider const& provider) {
    return {.Title = TranslationStore::GetText("auth.unavailable_title"),
            .Description =
                TranslationStore::Format("auth.unavailable", {TranslationStore::GetText(provider.ProviderName())}),
            .OnOk = [] {}};
}

}
