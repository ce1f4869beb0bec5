/*
 * Carries out the player's wish to be forgotten as a group of steps that may overlap. Each step
 * takes a callback from Scrub::NewStep, which holds a key of the common lock and reports success
 * or failure. A guest is detached from the social accounts directly; another player must first be
 * given a guest credential. When the last key is used, OnAllScrubComplete uncovers the screen,
 * shows the joint result and refreshes the user data.
 */
#include "player/accounts/PIIScrubHelper.h"

#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/AccountKeys.h"
#include "core/flow/keys/DialogKeys.h"
#include "core/scheduling/GroupLock.h"
#include "core/web/BuildSettings.h"
#include "core/web/WebController.h"
#include "services/ads/library/GdprHandler.h"
#include "services/ads/network/AdNetwork.h"
#include "services/attribution/Attribution.h"
#include "services/authentication/QzoAuthService.h"
#include "services/consent/DataCollection.h"
#include "services/language/records/Translation.h"
#include "ui/dialogs/ConfirmationModalData.h"

namespace PIIScrubHelper {
namespace {

using namespace AuthProvidersHolder;
using Com::Tarv::Pelm::LinkStatus;
using Com::Tarv::Pelm::LoginExternalStatus;
using Com::Tarv::Pelm::UnlinkStatus;

void OnAllScrubComplete(bool success) {
    // Another device may have ended the session meanwhile.
    if (!Quizora::User) return;
    EventManager::Trigger(EventKeys::AuthUpdate);
    EventManager::Trigger(EventKeys::HideFullscreenOverlay);
    EventManager::Trigger(EventKeys::ShowConfirmationModal,
                          {.Title = TranslationStore::GetText(success ? "success" : "sorry"),
                           .Description = TranslationStore::GetText(success ? "scrub_success" : "scrub_failure")});
    using namespace Com::Tarv::Spotrel;
    if (success && GdprHandler::GetCurrentGdprStatus() == ConsentStatus::Unknown)
        GdprHandler::GetConsentIfApplicable(true);
    if (success) QzoAuthService::Instance().EnsureGuestCredentialExists(); // who was no guest before needs a name
    QzoAuthService::Instance().UpdateUserDataToBest();
}

// One run of it: every step that is under way holds a key.
struct Scrub {
    // Shared, because Scrub is copied into functions and callbacks, and all copies must write to
    // the one result that is read at the end.
    std::shared_ptr<bool> lastScrubSuccess = std::make_shared<bool>(true);
    GroupLock scrubServicesTracker;

    Scrub()
        : scrubServicesTracker([success = lastScrubSuccess] { OnAllScrubComplete(*success); }) {}

    std::function<void(bool)> NewStep() {
        // A single failure sticks: true, false, true ends as false. The result is written before
        // the key is used, since the last key starts the completion that reads it.
        return [success = lastScrubSuccess, useKey = scrubServicesTracker.GetNewKey()](bool succeeded) {
            *success &= succeeded;
            useKey();
        };
    }
};

// A provider he isn't signed in with takes no key and can't spoil the result. For the others a
// login must succeed before the unlink is tried.
void UnlinkFromSocialPlatform(Scrub scrub, Provider& provider) {
    if (!QzoAuthService::Instance().AuthenticatedWith(provider)) return;
    auto const done = scrub.NewStep();
    provider.LoginExternal([done, &provider](LoginExternalStatus status) {
        if (status != LoginExternalStatus::Success) return done(false);
        provider.UnlinkAccount([done](UnlinkStatus unlinked) { done(unlinked == UnlinkStatus::Success); });
    });
}

void UnlinkFromAllSocialPlatforms(Scrub const& scrub) {
    UnlinkFromSocialPlatform(scrub, Facebook());
    UnlinkFromSocialPlatform(scrub, Native());
    if (QzoAuthService::Instance().AppleSignInIsSupported()) UnlinkFromSocialPlatform(scrub, Apple());
}

// Without a guest's credential nobody could come back to an account that has lost all others.
void GuestifyUser(Scrub scrub) {
    Guest().LinkAccount(false, [scrub, done = scrub.NewStep()](LinkStatus status) {
        if (status == LinkStatus::SUCCESS) {
            // These steps take their keys while this one's is still unused. Calling done first
            // could end the run before they are counted.
            UnlinkFromAllSocialPlatforms(scrub);
            Com::Tarv::Spotrel::AdNetwork::Current().SetHasUserConsent(false);
        }
        done(status == LinkStatus::SUCCESS);
    });
}

void OnConfirmation() {
    EventManager::Trigger(EventKeys::ShowFullscreenOverlay);
    Scrub scrub;
    // Holds the lock open until all steps are registered; otherwise one that finishes at once
    // could announce the result too early.
    auto const begun = scrub.NewStep();
    Com::Tarv::InstallAttribution::Attribution::WipePrivateData();
    Krev::DataCollection::ForgetWaitingEvents();
    if (QzoAuthService::Instance().AuthenticatedWith(Guest()))
        UnlinkFromAllSocialPlatforms(scrub);
    else
        GuestifyUser(scrub);
    // Runs alongside the unlinking. If it fails, the run is reported as failed, but what was
    // detached stays detached.
    WebController::SendRequest(
        {.endpointUrl = Com::Tarv::BuildScripts::BuildSettings::GetActiveEnvironment().scrubUrl,
         .OnComplete = [done = scrub.NewStep()](auto const& response, auto const&) { done(response.Success); }});
    begun(true);
}

}

void ScrubPII() {
    EventManager::Trigger(EventKeys::ShowConfirmationModal,
                          {.Title = TranslationStore::GetText("scrub_confirm_title"),
                           .Description = TranslationStore::GetText("scrub_confirm_body"),
                           .OnOk = OnConfirmation});
}

}
