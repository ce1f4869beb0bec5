// Starts the ad network, and leads each placement to the ads of its format.
#pragma once
#include "services/ads/library/IProvider.h"
#include "services/ads/library/MediationAds.h"

namespace Com::Tarv::Spotrel {

// The units and the callback manager are null until Initialize has run, so only the name, the
// version, CanBeFetched, HideBanner and BlockLegitimateInterest work before it.
class MediationProvider : public IProvider {
public:
    std::string GetName() const override { return "Mediation"; }
    std::string GetVersionNumber() const override;
    void Initialize(std::vector<AdPlacement> const& adPlacements, bool forceIosFacebookTracking,
                    std::string const& userId, bool enableVerboseLogging) override;
    bool IsAdReady(AdPlacement const& adPlacement) const override { return UnitOf(adPlacement).IsAdReady(adPlacement); }
    void FetchAd(AdPlacement const& adPlacement, OnAdLoaded onLoaded) override;
    bool ShowAd(AdPlacement const& adPlacement, bool forceInvokeOnAdShown, OnAdShown onAdShown,
                OnImpressionTracked onImpressionTracked) override;
    // Tells only whether there is an ad unit to ask for, not whether an ad is loaded; that is
    // IsAdReady.
    bool CanBeFetched(AdPlacement const& adPlacement) const override { return adPlacement.HasAdUnitId(); }
    void HideBanner(BannerAdPlacement const& bannerAdPlacement) override;
    void BlockLegitimateInterest(bool) override {}
    void AddAdPlacement(AdPlacement const& placement) override { callbackManager->AddAdPlacement(placement); }

private:
    // Whatever is not an interstitial gets the rewarded unit, even a banner, so callers must sort
    // banners out beforehand.
    MediationAds& UnitOf(AdPlacement const& placement) const {
        return placement.AdType == AdType::Interstitial ? *interstitialAds : *rewardedAds;
    }

    std::shared_ptr<MediationAds> interstitialAds;
    std::shared_ptr<MediationAds> rewardedAds;
    // The same object that both units hold, so a placement added here is known to both.
    std::shared_ptr<CallbackManager> callbackManager;
};

}
