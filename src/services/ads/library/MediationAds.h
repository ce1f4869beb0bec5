// The ads of one format, interstitial or rewarded. It brings what the network says to the main thread, asks for the
// next ad as soon as one was watched, and after a failure tries again, less and less often.
#pragma once
#include "services/ads/library/CallbackManager.h"

#include <memory>

namespace Com::Tarv::Spotrel {

class AdNetwork;

class MediationAds : public std::enable_shared_from_this<MediationAds> {
public:
    // Its subscriptions keep it alive.
    static std::shared_ptr<MediationAds> Create(AdType format, std::shared_ptr<CallbackManager> callbackManager);
    MediationAds(AdType adFormat, std::shared_ptr<CallbackManager> callbacks);

    void AddAdPlacement(AdPlacement const& adPlacement) { callbackManager->AddAdPlacement(adPlacement); }
    bool IsAdReady(AdPlacement const& adPlacement) const;
    void FetchAd(AdPlacement const& adPlacement, OnAdLoaded onLoaded);
    bool ShowAd(AdPlacement const& adPlacement);

private:
    void Subscribe();
    void OnLoaded(std::string const& id, AdInfo const& ad);
    void OnLoadFailed(std::string const& id, ErrorInfo const& error);
    void OnDisplayed(std::string const& id, AdInfo const& ad);
    void OnDisplayFailed(std::string const& id, ErrorInfo const& error);
    void OnClicked(std::string const& id, AdInfo const& ad);
    void OnRevenuePaid(std::string const& id, AdInfo const& ad);
    void OnReceivedReward(std::string const& id, AdInfo const& ad);
    void OnHidden(std::string const& id, AdInfo const& ad);
    void EndShowing(std::string const& id, AdResult result);
    void RetryLater(std::string const& id);

    AdType format;
    AdNetwork& network;
    std::shared_ptr<CallbackManager> callbackManager;
    int retryCount = 0;
};

}
