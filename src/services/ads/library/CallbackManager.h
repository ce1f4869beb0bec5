// Remembers for each ad unit who waits for its load, its showing and its revenue, and tells each of them once. Main
// thread only.
#pragma once
#include "services/ads/library/AdPlacement.h"
#include "services/ads/records/AdInfo.h"

#include <map>
#include <vector>

namespace Com::Tarv::Spotrel {

class CallbackManager {
public:
    void AddAdPlacement(AdPlacement const& newPlacement);
    AdPlacement const& GetAdPlacementForAdUnit(std::string const& adUnitId) { return UnitOf(adUnitId).Placement; }

    void AddFetchAdCallback(std::string const& adUnitId, Spotrel::OnAdLoaded onLoaded);
    // These two are ignored unless an ad is loaded.
    void AddShowAdCallback(std::string const& adUnitId, Spotrel::OnAdShown onAdShown);
    void AddImpressionTrackedCallback(std::string const& adUnitId, OnImpressionTracked onImpressionTracked);
    void ClearUnusedCallbacks(std::string const& adUnitId, bool forceInvokeCallback);

    // What the network has said.
    void OnAdLoaded(std::string const& adUnitId);
    void OnAdFailedToLoad(AdType adType, std::string const& adUnitId, std::string const& errorMessage);
    void OnAdShown(std::string const& adUnitId) { UnitOf(adUnitId).Loaded = false; }
    void OnAdFailedToPlay(AdType adType, std::string const& adUnitId, std::string const& errorMessage);
    void OnAdRevenuePaidEvent(std::string const& adUnitId, AdInfo const& ad);
    void InvokeOnShowCallback(std::string const& adUnitId, AdResult result, std::string const& errorMessage = {});

private:
    struct Unit {
        AdPlacement Placement;
        bool Loaded = false;
        std::vector<Spotrel::OnAdLoaded> FetchActions{};
        Spotrel::OnAdShown ShowCallback{};
        OnImpressionTracked ImpressionTrackedCallback{};
    };

    Unit& UnitOf(std::string const& adUnitId);
    void RunFetchActions(std::string const& adUnitId, bool loaded);

    std::map<std::string, Unit> units;
};

}
