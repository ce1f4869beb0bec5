/*
 * Sets up one MediationAds for each full-screen format, both around the same callback manager, and
 * then starts the network. Requests find their unit through UnitOf, while banners go straight to
 * the network. Initialize has to run first, since it creates the units and the manager that the
 * rest relies on.
 */
#include "services/ads/library/MediationProvider.h"

#include "engine/services/MainThread.h"
#include "services/ads/library/BuildSettings.h"
#include "services/ads/library/GdprHandler.h"
#include "services/ads/network/AdNetwork.h"

namespace Com::Tarv::Spotrel {

std::string MediationProvider::GetVersionNumber() const { return AdNetwork::Current().Version(); }

void MediationProvider::Initialize(std::vector<AdPlacement> const& adPlacements, bool, std::string const& userId,
                                   bool enableVerboseLogging) {
    callbackManager = std::make_shared<CallbackManager>();
    rewardedAds = MediationAds::Create(AdType::Rewarded, callbackManager);
    interstitialAds = MediationAds::Create(AdType::Interstitial, callbackManager);

    AdNetwork::StartOptions options{BuildSettings::Instance().MediationSdkKey, userId, enableVerboseLogging};
    for (AdPlacement const& placement : adPlacements) {
        // A placement without an ad unit still gets an entry, an empty one, so the entries keep
        // the order and number of the placements.
        options.AdUnitIds.push_back(placement.HasAdUnitId() ? std::optional(placement.GetAdUnitId()) : std::nullopt);
        // UnitOf would take a banner for a rewarded ad, so banners are left out here.
        if (placement.AdType != AdType::Banner) UnitOf(placement).AddAdPlacement(placement);
    }
    // A notification reaches only those already subscribed when it is raised, so this comes before
    // Initialize.
    AdNetwork::Current().Initialized.Subscribe(
        [](AdsSdkConfiguration const&) { MainThread::Post([] { GdprHandler::GetConsentIfApplicable(); }); });
    AdNetwork::Current().Initialize(options);
}

void MediationProvider::FetchAd(AdPlacement const& adPlacement, OnAdLoaded onLoaded) {
    UnitOf(adPlacement).FetchAd(adPlacement, std::move(onLoaded));
}

bool MediationProvider::ShowAd(AdPlacement const& adPlacement, bool forceInvokeOnAdShown, OnAdShown onAdShown,
                               OnImpressionTracked onImpressionTracked) {
    std::string const id = adPlacement.GetAdUnitId();
    // Clearing comes first, so it can only meet callbacks of earlier requests, not the two added
    // below.
    callbackManager->ClearUnusedCallbacks(id, forceInvokeOnAdShown);
    callbackManager->AddShowAdCallback(id, std::move(onAdShown));
    callbackManager->AddImpressionTrackedCallback(id, std::move(onImpressionTracked));
    return UnitOf(adPlacement).ShowAd(adPlacement);
}

void MediationProvider::HideBanner(BannerAdPlacement const& bannerAdPlacement) {
    AdNetwork::Current().HideBanner(bannerAdPlacement.GetAdUnitId());
}

}
