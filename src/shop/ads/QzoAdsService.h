// The game's ads. It starts the ads library once and has a facade for each format; both may be asked before that, and
// have no ad then.
//
//     QzoAdsService::Instance().RewardedAd().LoadIfNecessary();
#pragma once
#include "core/BasicSingleton.h"
#include "shop/ads/InterstitialAdFacade.h"
#include "shop/ads/RewardedAdFacade.h"

namespace Services::AdService {

class QzoAdsService : public BasicSingleton<QzoAdsService> {
public:
    // Only the first caller waits for the network. The facades' waits run on `owner`, which must outlive all scenes.
    void Initialize(Component& owner, Callback onComplete);

    AdFacades::InterstitialAdFacade& InterstitialAd() { return interstitialAdFacade; }
    AdFacades::RewardedAdFacade& RewardedAd() { return rewardedAdFacade; }

    // From a request to show an ad until its answer.
    bool AdInProgress() const { return adInProgress; }
    void StartWatchingAd() { adInProgress = true; }
    void FinishWatchingAd() { adInProgress = false; }

private:
    friend class BasicSingleton<QzoAdsService>;
    QzoAdsService() = default;

    void OnInitializationComplete();

    bool started = false;
    bool adInProgress = false;
    Callback onInitializationCompleteCallback;
    AdFacades::InterstitialAdFacade interstitialAdFacade;
    AdFacades::RewardedAdFacade rewardedAdFacade;
};

}
using Services::AdService::QzoAdsService;
