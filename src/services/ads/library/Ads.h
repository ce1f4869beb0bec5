// The door of the ads library. Add the listeners (EventListenerManager), initialize, and once the network has said that
// it is ready, for each ad: `CanBeFetched`, `Fetch`, `IsReady`, `Show`. Main thread only.
#pragma once
#include "services/ads/library/EventListenerManager.h"
#include "services/ads/library/GdprHandler.h"
#include "services/ads/library/IProvider.h"

namespace Com::Tarv::Spotrel::Ads {

void Initialize(std::vector<AdPlacement> const& adPlacements, bool forceIosFacebookTracking, std::string const& userId,
                bool enableVerboseLogging);
void AddAdPlacement(AdPlacement const& placement, AdProvider adProvider = AdProvider::Mediation);

// These four raise InvalidOperation before `Initialize`.
bool CanBeFetched(AdPlacement const& adPlacement, AdProvider adProvider = AdProvider::Mediation);
void Fetch(AdPlacement const& adPlacement, OnAdLoaded onLoaded, AdProvider adProvider = AdProvider::Mediation);
bool IsReady(AdPlacement const& adPlacement, AdProvider adProvider = AdProvider::Mediation);
// False when nothing is shown. Forced, a caller who still waits for an earlier showing hears that it failed.
bool Show(AdPlacement const& adPlacement, OnAdShown onAdShown, OnImpressionTracked onImpressionTracked,
          bool forceInvokeOnAdShown = true, AdProvider adProvider = AdProvider::Mediation);

void HideBanner(BannerAdPlacement const& bannerAdPlacement, AdProvider adProvider = AdProvider::Mediation);

// While it is on, nothing starts, loads or shows, and nobody is called back.
void SetKillSwitch(bool activateKillSwitch);
bool KillSwitchActive();

using EventListenerManager::AddAdUnitFailureListener;
using EventListenerManager::AddAdUnitListener;
using EventListenerManager::RemoveAdUnitFailureListener;
using EventListenerManager::RemoveAdUnitListener;
using GdprHandler::GetConsentIfApplicable;
inline constexpr auto& AddInitializedListener = EventListenerManager::AddMediationInitializedListener;

}
