// All that the game's ad service asks of the ads library. Everything happens on the main thread.
#pragma once
#include "services/ads/library/AdPlacement.h"

namespace Services::AdService {
namespace Spotrel = Com::Tarv::Spotrel;

namespace SpotrelGateways {

class ISpotrelGateway {
public:
    virtual ~ISpotrelGateway() = default;

    virtual bool IsReady(Spotrel::AdPlacement const& placement) const = 0;
    // Once. Each placement knows its format, so their order does not matter.
    virtual void Initialize(Spotrel::AdPlacement const& rewardedAdPlacement,
                            Spotrel::AdPlacement const& interstitialAdPlacement) = 0;
    virtual bool CanLoadAd(Spotrel::AdPlacement const& placement) const = 0;
    virtual void LoadAd(Spotrel::AdPlacement const& placement, Spotrel::OnAdLoaded onLoaded) = 0;
    // False when nothing could be shown; nobody is called back then.
    virtual bool ShowAd(Spotrel::AdPlacement const& placement, Spotrel::OnAdShown onAdShown,
                        Spotrel::OnImpressionTracked onImpressionTracked) = 0;
};

}
}
