/*
 * Keeps one Unit for each ad unit ID, with its placement, whether an ad is loaded, and the
 * callbacks that wait. AddAdPlacement has to come first, because the other methods find their unit
 * through UnitOf, which throws for an unknown ID. Callers then leave callbacks, and the network's
 * events set the loaded flag and run them. Callbacks are moved out of the unit before they run, so
 * each is called at most once and may safely leave new ones.
 */
#include "services/ads/library/CallbackManager.h"

#include "core/Callback.h"
#include "core/Failures.h"
#include "core/texts/Format.h"
#include "engine/services/Log.h"

namespace Com::Tarv::Spotrel {

// Indexed by the number of the type; one past the three names makes at() throw std::out_of_range.
static char const* NameOfAdType(AdType type) {
    return std::array{"Banner", "Interstitial", "Rewarded"}.at(static_cast<std::size_t>(type));
}

void CallbackManager::AddAdPlacement(AdPlacement const& newPlacement) {
    if (!newPlacement.HasAdUnitId())
        return Log::Error("Spotrel: Tried to add a placement with a null ad unit ID, skipping it");
    Log::Info("Adding adUnitId to provider: " + newPlacement.GetAdUnitId() + ", " + newPlacement.Name());
    // emplace leaves an existing entry alone, so with a duplicate ID the first placement stays,
    // along with its waiting callbacks.
    if (!units.emplace(newPlacement.GetAdUnitId(), Unit{newPlacement}).second)
        Log::Error("Spotrel: trying to add a placement with a duplicate ad unit ID, skipping it");
}

void CallbackManager::AddFetchAdCallback(std::string const& adUnitId, Spotrel::OnAdLoaded onLoaded) {
    // Fetch callbacks pile up, so several callers can wait for the same load. The show and
    // impression callbacks have one place each, where a new one replaces the old.
    UnitOf(adUnitId).FetchActions.push_back(std::move(onLoaded));
}

void CallbackManager::AddShowAdCallback(std::string const& adUnitId, Spotrel::OnAdShown onAdShown) {
    // Without a loaded ad the callback is dropped uncalled, but an unknown ID still throws.
    if (Unit& unit = UnitOf(adUnitId); unit.Loaded) unit.ShowCallback = std::move(onAdShown);
}

void CallbackManager::AddImpressionTrackedCallback(std::string const& adUnitId,
                                                   OnImpressionTracked onImpressionTracked) {
    if (Unit& unit = UnitOf(adUnitId); unit.Loaded) unit.ImpressionTrackedCallback = std::move(onImpressionTracked);
}

// Makes room before a new showing. Forced, the caller who still waits hears Failed; otherwise that
// callback is removed without a call.
void CallbackManager::ClearUnusedCallbacks(std::string const& adUnitId, bool forceInvokeCallback) {
    if (forceInvokeCallback) {
        Log::Warning(UnitOf(adUnitId).ShowCallback ? "Invoking the unused callback for ad unit " + adUnitId
                                                   : "The unused callback was null, so nothing was invoked");
        InvokeOnShowCallback(adUnitId, AdResult::Failed);
    }
    if (std::exchange(UnitOf(adUnitId).ShowCallback, {})) Log::Warning("Removing the unused callback");
}

void CallbackManager::OnAdLoaded(std::string const& adUnitId) {
    Log::Info(Format("Ad {0} loaded, invoking fetch actions.", {adUnitId}));
    // Set before the actions run, so that one of them can leave its show callback at once;
    // AddShowAdCallback ignores it while the flag is false.
    UnitOf(adUnitId).Loaded = true;
    RunFetchActions(adUnitId, true);
}

void CallbackManager::OnAdFailedToLoad(AdType adType, std::string const& adUnitId, std::string const& errorMessage) {
    Log::Error(
        Format("Ad unit {0} of type {1} failed to load, because: {2}", {adUnitId, NameOfAdType(adType), errorMessage}));
    // Tells those who wait that the load failed and leaves the loaded flag as it was.
    RunFetchActions(adUnitId, false);
}

void CallbackManager::OnAdFailedToPlay(AdType adType, std::string const& adUnitId, std::string const& errorMessage) {
    Log::Error(
        Format("Ad unit {0} of type {1} failed to play, because: {2}", {adUnitId, NameOfAdType(adType), errorMessage}));
    // Cleared before the callback runs, so a show callback left from inside it is ignored until
    // another ad has loaded.
    UnitOf(adUnitId).Loaded = false;
    InvokeOnShowCallback(adUnitId, AdResult::Failed, errorMessage);
}

void CallbackManager::OnAdRevenuePaidEvent(std::string const& adUnitId, AdInfo const& ad) {
    // Taken out first, so a second revenue event does not reach the same callback. The ad group
    // name comes from the network placement and the impression ID from the creative identifier;
    // fields not named here keep their defaults.
    SafeInvoke(std::exchange(UnitOf(adUnitId).ImpressionTrackedCallback, {}),
               ImpressionData{.AdUnitId = ad.AdUnitIdentifier,
                              .PublisherRevenue = ad.Revenue,
                              .NetworkName = ad.NetworkName,
                              .AdGroupName = ad.NetworkPlacement,
                              .ImpressionId = ad.CreativeIdentifier});
}

// The callback is taken out first: it may show the next ad.
void CallbackManager::InvokeOnShowCallback(std::string const& adUnitId, AdResult result,
                                           std::string const& errorMessage) {
    Unit& unit = UnitOf(adUnitId);
    // The result holds its own copy of the placement, made before the callback runs.
    SafeInvoke(std::exchange(unit.ShowCallback, {}), AdPlacementShowResult{result, unit.Placement, errorMessage});
}

CallbackManager::Unit& CallbackManager::UnitOf(std::string const& adUnitId) {
    auto const found = units.find(adUnitId);
    if (found == units.end()) throw KeyNotFound("There is no ad placement for ad unit: " + adUnitId);
    return found->second;
}

void CallbackManager::RunFetchActions(std::string const& adUnitId, bool loaded) {
    // Swaps the list for an empty one before the loop, so an action that fetches again does not
    // change the vector being walked. If A and B wait and A adds C, this load calls A and B, and C
    // waits for the next.
    for (auto const& action : std::exchange(UnitOf(adUnitId).FetchActions, {})) SafeInvoke(action, adUnitId, loaded);
}

}
