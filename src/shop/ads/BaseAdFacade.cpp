/*
 * Loads and shows ads of one format through a gateway. Connect must come first, then
 * InitializeAdLoadBackoff; from then on LoadIfNecessary is the way to a load, and failures lead
 * back to it. For a showing, a subclass calls StartWatching, ScheduleAdTimeout and
 * ShowThroughGateway in that order. The ad's result and the time-out then compete, and
 * AcceptOutcome tells the subclass whether the result came first.
 */
#include "shop/ads/BaseAdFacade.h"

#include "core/flow/ActionQueue.h"
#include "core/scheduling/TimeoutHelper.h"
#include "data/local/PlayerDataHelper.h"
#include "data/settings/SettingsStore.h"
#include "engine/services/Guid.h"
#include "player/PlayerStats.h"
#include "services/ads/library/EventListenerManager.h"
#include "services/analytics/reports/AdReports.h"
#include "shop/ads/AdDebugDataHolder.h"
#include "shop/ads/QzoAdsService.h"

namespace Services::AdService::AdFacades {

namespace AdsLogger = QuizoraLogger::AdsLogger;

void BaseAdFacade::Connect(std::shared_ptr<SpotrelGateways::ISpotrelGateway> gateway, Component& owner) {
    // IsReady takes the presence of a gateway as proof that the placement has a value, so the two
    // are set together.
    spotrelPlacement = PlacementFromSettings();
    spotrelGateway = std::move(gateway);
    behaviour = owner;
    using enum Spotrel::EventListenerManager::FailureEvent;
    // Both kinds of failure, in loading and in display, end in LoadIfNecessary, so an ad that
    // could not be displayed is followed by a request for another.
    for (auto const failure : format == Spotrel::AdType::Interstitial
                                  ? std::array{InterstitialOnAdLoadFailedEvent, InterstitialOnAdDisplayFailedEvent}
                                  : std::array{RewardedOnAdLoadFailedEvent, RewardedOnAdDisplayFailedEvent})
        Spotrel::EventListenerManager::AddAdUnitFailureListener(
            *this, [this](auto const&, auto const& error, auto const&) { FailureEventListener(error); }, failure);
}

// Players who have paid lately have ad units of their own.
Spotrel::AdPlacement BaseAdFacade::PlacementFromSettings() const {
    // For a recent spender the Android unit of the rewarded format is read from
    // "rewarded_ad_unit_android_spender". Connect reads this once, so a purchase made later does
    // not switch the units.
    std::string const group = PlayerStats::GetUserInstance()->IsRecentSpenderForAds() ? "_spender" : "";
    auto const unitOn = [&](std::string const& platform) {
        return SettingsStore::GetString(TypeOfAdForLogging() + "_ad_unit_" + platform + group);
    };
    return {TypeOfAdForLogging() + "_ads", format, {unitOn("android"), unitOn("ios")}};
}

int BaseAdFacade::AdTimeout() const { return SettingsStore::GetInt(TypeOfAdForLogging() + "_ad_timeout"); }

// Loading.

void BaseAdFacade::InitializeAdLoadBackoff() {
    // A second call keeps the back-off and whatever wait it has built up. Connect must have set
    // behaviour before the first.
    if (adLoadBackoff) return;
    int const leastWait =
        SettingsStore::GetInt(Model::Settings::ADS_RATE_LIMIT_MIN_WAIT_TIME_BEWTEEN_LOADING_ADS_SECONDS);
    adLoadBackoff.emplace(
        *behaviour, [this] { LoadInitialAd(true); }, 2, leastWait, 60);
}

void BaseAdFacade::LoadIfNecessary(bool force) {
    // Between two accounts there is nobody to load an ad for.
    if (!adLoadBackoff || !PlayerDataHelper::AllLoaded()) return;
    // Force waives eligibility and nothing else: the gateway's consent, the developers' switch and
    // an ad already loaded still count.
    bool const eligible = force || IsEligible();
    bool const canLoad = spotrelGateway->CanLoadAd(SpotrelPlacement());
    bool const needed = !AdDebugDataHolder::DebugDisableAdLoad() && !IsReady();
    // Loads are asked of the back-off, not started here, so frequent calls after failures do not
    // flood the network.
    if (eligible && needed && canLoad) return void(adLoadBackoff->Attempt());
    AdsLogger::AdLoadDebug(TypeOfAdForLogging(), "Attempted to load ad, but not necessary",
                           "IsReady: " + Said(IsReady()) + ", eligible: " + Said(eligible) +
                               ", spotrelCanLoadAd: " + Said(canLoad));
}

void BaseAdFacade::LoadInitialAd(bool initialLoad) {
    if (!initialLoad) AdsLogger::AdLoadDebug(TypeOfAdForLogging(), "Failed to load: timed out");
    AdsLogger::AdLoadDebug(TypeOfAdForLogging(), "Loading ad");
    // At least a second, or a setting of 0 would restart the load without a pause.
    float const seconds = std::max(1.f, SettingsStore::GetFloat(Model::Settings::ADS_LOAD_AD_TIMEOUT_SECONDS));
    Waiting::Cancel(loadTimeout);
    // If the network stays silent, this starts the load again and sets the next timer, until
    // OnLoadFinished cancels it. These repeats do not pass through the back-off.
    loadTimeout = Waiting::After(*behaviour, seconds, [this] { LoadInitialAd(false); });
    spotrelGateway->LoadAd(SpotrelPlacement(), [this](std::string const&, bool loaded) { OnLoadFinished(loaded); });
}

void BaseAdFacade::OnLoadFinished(bool loadSuccessful) {
    AdsLogger::AdLoadDebug(TypeOfAdForLogging(), "Ad load finished", "result: " + Said(loadSuccessful));
    // Left running, the timer would start another load although this one has been answered.
    Waiting::Cancel(loadTimeout);
    // Success clears the back-off. After a failure the conditions are checked anew in half a
    // second, and without force, so a player who is not eligible gets no further attempts.
    if (loadSuccessful)
        adLoadBackoff->Reset();
    else
        Waiting::After(*behaviour, 0.5, [this] { LoadIfNecessary(); });
}

void BaseAdFacade::FailureEventListener(Spotrel::ErrorInfo const& error) {
    AdsLogger::AdLoadDebug(TypeOfAdForLogging(), "Ad failure event", "result: " + error.ToString());
    LoadIfNecessary();
}

// Showing.

OnAdClosed BaseAdFacade::StartWatching(OnAdClosed onClose) {
    QzoAdsService::Instance().StartWatchingAd();
    return [onClose = std::move(onClose)](bool watched) {
        // The mark is lifted before the caller hears of it, so whatever onClose starts comes after
        // this ad. The callback has to be called once for each StartWatching.
        QzoAdsService::Instance().FinishWatchingAd();
        SafeInvoke(onClose, watched);
    };
}

BaseAdFacade::TimeoutRefs BaseAdFacade::ScheduleAdTimeout(Callback onTimeout) {
    // One reference for each wait, so that the outcome can ask about both and call off either.
    TimeoutRefs const references{Guid::New(), Guid::New()};
    auto const say = [type = TypeOfAdForLogging()](char const* step) {
        return [=] { AdsLogger::AdTimeoutDebug(type, step); };
    };
    auto const wait = [](std::string const& reference, float seconds) {
        return [=](Callback resume) { TimeoutHelper::Instance().RegisterTimeout(reference, seconds, resume); };
    };
    // The steps run one after another, each wait holding up the rest. With a time-out of 30
    // seconds, onTimeout runs after about 31, unless the pending wait is unregistered first.
    ActionQueue queue(*this);
    queue.EnqueueImmediateConsuming(say("Timeout started"));
    queue.Enqueue(wait(references[0], static_cast<float>(AdTimeout())));
    queue.EnqueueImmediateConsuming(say("Main timeout fired"));
    queue.Enqueue(wait(references[1], 1));
    queue.EnqueueImmediateConsuming(say("Ad callback timeout fired"));
    queue.EnqueueImmediateConsuming(say("Ad failure triggered due to timeout"));
    queue.EnqueueImmediateConsuming(std::move(onTimeout));
    queue.Start();
    return references;
}

bool BaseAdFacade::ShowThroughGateway(TimeoutRefs const& timeoutRefs, std::optional<std::string> const& gamePlacement,
                                      Spotrel::OnAdShown onAdShown) {
    // The placement is captured by value, because the impression may be reported after this call
    // has returned.
    auto const onImpression = [this, gamePlacement](auto const& seen) { LogImpressionData(seen, gamePlacement); };
    if (spotrelGateway && spotrelGateway->ShowAd(SpotrelPlacement(), std::move(onAdShown), onImpression)) return true;
    // The caller answers a refusal itself, so a time-out left running would answer a second time.
    for (auto const& reference : timeoutRefs) TimeoutHelper::Instance().UnregisterTimeout(reference);
    return false;
}

bool BaseAdFacade::AcceptOutcome(Spotrel::AdResult result, TimeoutRefs const& timeoutRefs) {
    // The next ad is requested even when this outcome comes too late to count.
    LoadIfNecessary();
    auto& timeouts = TimeoutHelper::Instance();
    // Has to be read before the loop below removes the references. While either wait is pending,
    // the time-out has not answered yet.
    bool const inTime = timeouts.TimeoutPending(timeoutRefs[0]) || timeouts.TimeoutPending(timeoutRefs[1]);
    for (auto const& reference : timeoutRefs) timeouts.UnregisterTimeout(reference);
    AdsLogger::AdTimeoutDebug(TypeOfAdForLogging(),
                              inTime ? "Ad completed, timeouts unregistered."
                                     : "Ad completed, but timeout has already fired.",
                              "Ad result: " + NameOfResult(result));
    return inTime;
}

void BaseAdFacade::LogImpressionData(Spotrel::ImpressionData const& impression,
                                     std::optional<std::string> gamePlacement) const {
    AdsLogger::ImpressionResponse(
        OndexImpressionData::Construct(impression, TypeOfAdForLogging(), std::move(gamePlacement)));
}

}
