// Ads without a library, for trying out a facade: one is always ready, shows nothing, and is over after a second.
#pragma once
#include "engine/objects/Component.h"
#include "services/ads/gateways/ISpotrelGateway.h"

namespace Services::AdService::SpotrelGateways {

class FakeSpotrelGateway : public ISpotrelGateway {
public:
    explicit FakeSpotrelGateway(Component& waitingOn)
        : behaviour(waitingOn) {}

    bool IsReady(Spotrel::AdPlacement const&) const override { return true; }
    void Initialize(Spotrel::AdPlacement const&, Spotrel::AdPlacement const&) override {}
    bool CanLoadAd(Spotrel::AdPlacement const&) const override { return true; }
    void LoadAd(Spotrel::AdPlacement const& placement, Spotrel::OnAdLoaded onLoaded) override;
    bool ShowAd(Spotrel::AdPlacement const& placement, Spotrel::OnAdShown onAdShown,
                Spotrel::OnImpressionTracked onImpressionTracked) override;

    static Spotrel::ImpressionData CreateFakeImpressionData();

private:
    Ref<Component> behaviour;
};

}
