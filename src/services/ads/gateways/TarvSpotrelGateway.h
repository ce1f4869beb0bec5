// The way to the real ads library.
#pragma once
#include "services/ads/gateways/ISpotrelGateway.h"

#include <vector>

namespace Services::AdService::SpotrelGateways {

class TarvSpotrelGateway : public ISpotrelGateway {
public:
    bool IsReady(Spotrel::AdPlacement const& placement) const override;
    // Packs both placements into one list, rewarded first. The braces form a single vector
    // argument, so this picks the overload below and does not call itself.
    void Initialize(Spotrel::AdPlacement const& rewardedAdPlacement,
                    Spotrel::AdPlacement const& interstitialAdPlacement) override {
        Initialize({rewardedAdPlacement, interstitialAdPlacement});
    }
    // Takes a list of any length. The interface lacks this form, so it can be called only through
    // this class.
    void Initialize(std::vector<Spotrel::AdPlacement> const& adPlacements);
    bool CanLoadAd(Spotrel::AdPlacement const& placement) const override;
    void LoadAd(Spotrel::AdPlacement const& placement, Spotrel::OnAdLoaded onLoaded) override;
    bool ShowAd(Spotrel::AdPlacement const& placement, Spotrel::OnAdShown onAdShown,
                Spotrel::OnImpressionTracked onImpressionTracked) override;
};

}
