/*
 * Checks calls against a kill switch, an initialized flag and the provider asked for, then hands
 * them to the mediation provider. The provider and both flags live in one Library held by
 * RunState, which the functions here share. Initialize has to succeed before fetching, asking for
 * readiness or showing, which throw otherwise. The kill switch is tested ahead of the other
 * checks, so while it is on those calls answer false or do nothing instead of throwing.
 */
#include "services/ads/library/Ads.h"

#include "core/Failures.h"
#include "engine/frame/RunState.h"
#include "services/ads/library/MediationProvider.h"

namespace Com::Tarv::Spotrel::Ads {
namespace {

struct Library {
    MediationProvider Mediation;
    bool WasInitialized = false;
    bool KillSwitchActive = false;
};

IProvider& VerifyAdProvider(AdProvider provider) {
    if (provider != AdProvider::Mediation) throw NotSupported("Trying to use an unsupported ad provider.");
    return RunState<Library>().Mediation;
}

// Looks at the provider first, so an unsupported one raises NotSupported even before Initialize.
IProvider& VerifyInitialization(AdProvider adProvider) {
    IProvider& provider = VerifyAdProvider(adProvider);
    if (!RunState<Library>().WasInitialized)
        throw InvalidOperation(
            "Ads need to be initialized prior to fetching / showing ads. Please call Ads.Initialize method.");
    return provider;
}

}

void Initialize(std::vector<AdPlacement> const& adPlacements, bool forceIosFacebookTracking, std::string const& userId,
                bool enableVerboseLogging) {
    // The initialized flag stays unset here too. If the switch was on at this point, Initialize
    // has to be called again after it goes off.
    if (KillSwitchActive()) return;
    RunState<Library>().Mediation.Initialize(adPlacements, forceIosFacebookTracking, userId, enableVerboseLogging);
    // Set last, so that the library still counts as uninitialized when the provider throws.
    RunState<Library>().WasInitialized = true;
}

void AddAdPlacement(AdPlacement const& placement, AdProvider adProvider) {
    // Does not look at the kill switch, but needs Initialize to have run.
    VerifyInitialization(adProvider).AddAdPlacement(placement);
}

bool CanBeFetched(AdPlacement const& adPlacement, AdProvider adProvider) {
    return !KillSwitchActive() && VerifyInitialization(adProvider).CanBeFetched(adPlacement);
}

void Fetch(AdPlacement const& adPlacement, OnAdLoaded onLoaded, AdProvider adProvider) {
    // With the switch on, onLoaded is dropped without being called.
    if (!KillSwitchActive()) VerifyInitialization(adProvider).FetchAd(adPlacement, std::move(onLoaded));
}

bool IsReady(AdPlacement const& adPlacement, AdProvider adProvider) {
    return !KillSwitchActive() && VerifyInitialization(adProvider).IsAdReady(adPlacement);
}

bool Show(AdPlacement const& adPlacement, OnAdShown onAdShown, OnImpressionTracked onImpressionTracked,
          bool forceInvokeOnAdShown, AdProvider adProvider) {
    // IsReady has already tested the kill switch and the initialization, so only the provider is
    // left to look up. When it answers false, both callbacks are dropped uncalled.
    return IsReady(adPlacement, adProvider) &&
           VerifyAdProvider(adProvider)
               .ShowAd(adPlacement, forceInvokeOnAdShown, std::move(onAdShown), std::move(onImpressionTracked));
}

void HideBanner(BannerAdPlacement const& bannerAdPlacement, AdProvider adProvider) {
    // Checks the provider but not the initialization, so it does not throw InvalidOperation from
    // here before Initialize.
    if (!KillSwitchActive()) VerifyAdProvider(adProvider).HideBanner(bannerAdPlacement);
}

void SetKillSwitch(bool activateKillSwitch) { RunState<Library>().KillSwitchActive = activateKillSwitch; }

bool KillSwitchActive() { return RunState<Library>().KillSwitchActive; }

}
