/*
 * Passes requests for ads of one format to the network, and the network's answers to the callback
 * manager. Create subscribes to the format's notifications, and each is posted to the main thread
 * before its handler runs. Failures to load or display go through RetryLater; a reward or a closed
 * ad goes through EndShowing, which loads the next one. The ad units of a format share one
 * retryCount, which needs no lock because only those main-thread handlers touch it.
 */
#include "services/ads/library/MediationAds.h"

#include "core/scheduling/TimeoutHelper.h"
#include "core/texts/Format.h"
#include "engine/services/Log.h"
#include "engine/services/MainThread.h"
#include "services/ads/network/AdNetwork.h"

namespace Com::Tarv::Spotrel {

std::shared_ptr<MediationAds> MediationAds::Create(AdType format, std::shared_ptr<CallbackManager> callbackManager) {
    // Subscribe needs shared_from_this, which works only once a shared_ptr owns the object, so the
    // constructor can't call it. An object made without Create hears nothing from the network.
    auto ads = std::make_shared<MediationAds>(format, std::move(callbackManager));
    ads->Subscribe();
    return ads;
}

MediationAds::MediationAds(AdType adFormat, std::shared_ptr<CallbackManager> callbacks)
    : format(adFormat)
    , network(AdNetwork::Current())
    , callbackManager(std::move(callbacks)) {}

bool MediationAds::IsAdReady(AdPlacement const& adPlacement) const {
    return network.IsReady(format, adPlacement.GetAdUnitId());
}

void MediationAds::FetchAd(AdPlacement const& adPlacement, OnAdLoaded onLoaded) {
    // Registered before the load, so that an answer which comes at once, perhaps on another
    // thread, finds its callback.
    callbackManager->AddFetchAdCallback(adPlacement.GetAdUnitId(), std::move(onLoaded));
    network.Load(format, adPlacement.GetAdUnitId());
}

bool MediationAds::ShowAd(AdPlacement const& adPlacement) {
    if (!IsAdReady(adPlacement)) return false;
    network.Show(format, adPlacement.GetAdUnitId());
    return true;
}

void MediationAds::Subscribe() {
    auto const onMainThread = [self = shared_from_this()](auto handler) {
        return [self, handler](std::string const& id, auto const& news) {
            // Both arguments are references that may end with the notification, so the posted task
            // takes copies.
            MainThread::Post([self, handler, id, news] { ((*self).*handler)(id, news); });
        };
    };
    auto& says = network.Of(format);
    says.Loaded.Subscribe(onMainThread(&MediationAds::OnLoaded));
    says.LoadFailed.Subscribe(onMainThread(&MediationAds::OnLoadFailed));
    says.Displayed.Subscribe(onMainThread(&MediationAds::OnDisplayed));
    says.Clicked.Subscribe(onMainThread(&MediationAds::OnClicked));
    says.Hidden.Subscribe(onMainThread(&MediationAds::OnHidden));
    says.ReceivedReward.Subscribe(onMainThread(&MediationAds::OnReceivedReward));
    says.DisplayFailed.Subscribe(onMainThread(&MediationAds::OnDisplayFailed));
    says.RevenuePaid.Subscribe(onMainThread(&MediationAds::OnRevenuePaid));
}

void MediationAds::OnLoaded(std::string const& id, AdInfo const&) {
    retryCount = 0;
    callbackManager->OnAdLoaded(id);
}

void MediationAds::OnLoadFailed(std::string const& id, ErrorInfo const& error) {
    RetryLater(id);
    callbackManager->OnAdFailedToLoad(format, id, error.Message);
}

void MediationAds::OnDisplayed(std::string const& id, AdInfo const&) { callbackManager->OnAdShown(id); }

void MediationAds::OnDisplayFailed(std::string const& id, ErrorInfo const& error) {
    RetryLater(id);
    callbackManager->OnAdFailedToPlay(format, id, error.Message);
}

void MediationAds::OnClicked(std::string const&, AdInfo const& ad) {
    Log::Info(Format("{0} video was clicked. Ad Info: {1}",
                     {format == AdType::Interstitial ? "Interstitial" : "Rewarded", ad.ToString()}));
}

void MediationAds::OnRevenuePaid(std::string const& id, AdInfo const& ad) {
    callbackManager->OnAdRevenuePaidEvent(id, ad);
}

void MediationAds::OnReceivedReward(std::string const& id, AdInfo const&) { EndShowing(id, AdResult::Finished); }

// After a reward nobody waits any more, so it counts as skipped only without one.
void MediationAds::OnHidden(std::string const& id, AdInfo const&) {
    EndShowing(id, format == AdType::Interstitial ? AdResult::Finished : AdResult::Skipped);
}

void MediationAds::EndShowing(std::string const& id, AdResult result) {
    // With the house network, a rewarded ad watched to the end gets here twice: first with
    // Finished for the reward, then with Skipped when it closes.
    network.Load(format, id);
    callbackManager->InvokeOnShowCallback(id, result);
}

void MediationAds::RetryLater(std::string const& id) {
    // Each failure in a row doubles the wait: the first gives 1 << 1, so 2 seconds, the second 4,
    // and from the sixth on it stays at 64. A successful load of any unit of this format starts
    // the count again.
    retryCount = std::min(6, retryCount + 1);
    auto const seconds = static_cast<float>(1 << retryCount);
    Log::Info(Format("Spotrel: Waiting {0} seconds before attempting to fetch a failed {1} ad again",
                     {seconds, format == AdType::Interstitial ? "interstitial" : "rewarded"}));
    TimeoutHelper::Instance().RegisterTimeout(
        seconds, [self = shared_from_this(), id] { self->network.Load(self->format, id); });
}

}
