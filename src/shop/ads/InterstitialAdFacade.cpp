/*
 * Decides whether the player may see interstitials, and shows them. Show can end in several ways:
 * at once when skipped or not allowed, on the gateway's refusal, with the ad's result, or by
 * time-out. Each of them goes through the callback from StartWatching, and AcceptOutcome keeps the
 * result and the time-out from both using it.
 */
#include "shop/ads/InterstitialAdFacade.h"

#include "app/Quizora.h"
#include "data/local/UserDataStore.h"
#include "data/settings/SettingsStore.h"
#include "player/User.h"
#include "services/analytics/reports/AdReports.h"
#include "shop/ads/AdDebugDataHolder.h"
#include "shop/vip/VIPBenefitsHelper.h"

namespace Services::AdService::AdFacades {

namespace AdsLogger = QuizoraLogger::AdsLogger;
static constexpr char const* interstitialsDisabledKey = "interstitial_ads_disabled";

bool InterstitialAdFacade::IsDisabled() const {
    // The stored switch and the membership's benefit are separate, so a player who set the switch
    // stays without ads when a membership ends.
    return UserDataStore::GetBool(interstitialsDisabledKey, false) || VIPBenefitsHelper::EligibleForRemoveAds();
}

void InterstitialAdFacade::SetIsDisabled(bool disabled) { UserDataStore::Set(interstitialsDisabledKey, disabled); }

bool InterstitialAdFacade::IsUserAboveMinLevel() const {
    // Without a user the level is no obstacle.
    return !Quizora::User || Quizora::User->Level >= SettingsStore::GetInt(Model::Settings::AD_MIN_LEVEL);
}

void InterstitialAdFacade::Show(AdLoggingDetails const& loggingDetails, OnAdClosed onClose, bool force) {
    auto const close = StartWatching(std::move(onClose));
    AdsLogger::InterstitialAdRequest(loggingDetails);
    // Force passes over both readiness and eligibility and leaves the decision to the gateway.
    if (bool const skip = AdDebugDataHolder::DebugSkipShowingAd(); skip || !(force || CanShow())) {
        if (!skip)
            AdsLogger::InterstitialAdFailureDebug("Can't show | Ready: " + Said(IsReady()) +
                                                  " Eligible: " + Said(IsEligible()));
        // Reports true for a skipped ad, as if watched, and false for one that was not allowed.
        close(skip);
        return LoadIfNecessary();
    }
    // Set up before the showing, because both the gateway call and the outcome need the
    // references.
    auto const timeoutRefs = ScheduleAdTimeout([close] {
        AdsLogger::InterstitialAdFailureDebug("Timed out");
        close(false);
    });
    auto const onShown = [=, this](auto const& shown) { OnAdShown(shown.Result, close, timeoutRefs); };
    if (ShowThroughGateway(timeoutRefs, std::nullopt, onShown)) return;
    AdsLogger::InterstitialAdFailureDebug("Can't show (via Spotrel)");
    LoadIfNecessary();
    // ShowThroughGateway has already called off the time-out, so this is the single answer.
    close(false);
}

void InterstitialAdFacade::OnAdShown(Spotrel::AdResult result, OnAdClosed const& onClose,
                                     TimeoutRefs const& timeoutRefs) {
    // False means that the time-out has already closed the ad.
    if (!AcceptOutcome(result, timeoutRefs)) return;
    bool const finished = result == Spotrel::AdResult::Finished;
    if (!finished) AdsLogger::InterstitialAdFailureDebug("Result: " + NameOfResult(result));
    onClose(finished);
}

}
