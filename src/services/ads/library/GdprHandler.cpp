/*
 * Works out the player's consent from the network's dialog state, the network's consent flag and a
 * stored note that the question was asked. GetConsentIfApplicable shows the dialog only when the
 * answer is unknown, or was no and the caller wants to ask again. When it is dismissed, the rest
 * runs on the main thread: the note is stored, the status is read again, the caller is told and
 * the network is informed.
 */
#include "services/ads/library/GdprHandler.h"

#include "core/Callback.h"
#include "engine/services/MainThread.h"
#include "engine/services/Preferences.h"
#include "services/ads/network/AdNetwork.h"

namespace Com::Tarv::Spotrel::GdprHandler {

// Under another key, players who refused would count as never asked.
static constexpr char const* requestedKey = "com_tarv_spotrel_requested_gdpr";

static void OnConsentDialogDismissed(std::function<void(ConsentStatus)> const& onConsentUpdated) {
    // Has to come before the status is read: without the note a refusal would come out as Unknown
    // and would not be passed to the network.
    SetRequestedGdprConsent(true);
    ConsentStatus const status = GetCurrentGdprStatus();
    SafeInvoke(onConsentUpdated, status);
    // Only a clear yes or no goes to the network; NotRequired and Unknown leave its setting alone.
    if (status == ConsentStatus::Consented || status == ConsentStatus::NotConsented)
        AdNetwork::Current().SetHasUserConsent(status == ConsentStatus::Consented);
}

ConsentStatus GetCurrentGdprStatus() {
    try {
        ConsentDialogState const state = AdNetwork::Current().Configuration().ConsentDialogState;
        if (state == ConsentDialogState::DoesNotApply) return ConsentStatus::NotRequired;
        if (state != ConsentDialogState::Applies) return ConsentStatus::Unknown;
        if (AdNetwork::Current().HasUserConsent()) return ConsentStatus::Consented;
        // The network's flag is false both for a refusal and for a question never asked; the
        // stored note tells them apart.
        return RequestedGdprConsent() ? ConsentStatus::NotConsented : ConsentStatus::Unknown;
    } catch (std::exception const&) {
        // A failure to read the state counts as Unknown and does not reach the caller.
        return ConsentStatus::Unknown;
    }
}

// Unknown counts as no, so personalized ads wait for a yes or for a player to whom the rules do
// not apply.
bool AllowsPersonalizedAds() {
    ConsentStatus const status = GetCurrentGdprStatus();
    return status == ConsentStatus::Consented || status == ConsentStatus::NotRequired;
}

void GetConsentIfApplicable(bool showForPreviouslyNotConsented, std::function<void(ConsentStatus)> onConsentUpdated) {
    ConsentStatus const status = GetCurrentGdprStatus();
    bool const asksAgain = status == ConsentStatus::NotConsented && showForPreviouslyNotConsented;
    // Returns without calling onConsentUpdated; the caller hears a status only after a dialog.
    if (status != ConsentStatus::Unknown && !asksAgain) return;
    // The preferences belong to the main thread.
    AdNetwork::Current().ConsentDialogDismissed.Subscribe(
        [onConsentUpdated] { MainThread::Post([onConsentUpdated] { OnConsentDialogDismissed(onConsentUpdated); }); });
    AdNetwork::Current().ShowConsentDialog();
}

bool RequestedGdprConsent() { return Preferences::GetInt(requestedKey) == 1; }

// Stored as 1 or 0, and RequestedGdprConsent takes only 1 as asked.
void SetRequestedGdprConsent(bool requested) { Preferences::SetInt(requestedKey, requested); }

}
