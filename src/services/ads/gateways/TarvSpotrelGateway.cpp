/*
 * Passes calls on to the functions in Ads and keeps no state of its own. Initialize comes first:
 * until then the other calls throw InvalidOperation, unless the kill switch is on.
 */
#include "services/ads/gateways/TarvSpotrelGateway.h"

#include "services/ads/library/Ads.h"
#include "services/authentication/QzoAuthService.h"

namespace Services::AdService::SpotrelGateways {

bool TarvSpotrelGateway::IsReady(Spotrel::AdPlacement const& placement) const {
    return Spotrel::Ads::IsReady(placement);
}

void TarvSpotrelGateway::Initialize(std::vector<Spotrel::AdPlacement> const& adPlacements) {
    // Hands over the user ID as it is now; a later change of user does not reach the library from
    // here. The last argument turns verbose logging on.
    Spotrel::Ads::Initialize(adPlacements, false, QzoAuthService::Instance().UserId(), true);
}

bool TarvSpotrelGateway::CanLoadAd(Spotrel::AdPlacement const& placement) const {
    return Spotrel::Ads::CanBeFetched(placement);
}

void TarvSpotrelGateway::LoadAd(Spotrel::AdPlacement const& placement, Spotrel::OnAdLoaded onLoaded) {
    Spotrel::Ads::Fetch(placement, std::move(onLoaded));
}

bool TarvSpotrelGateway::ShowAd(Spotrel::AdPlacement const& placement, Spotrel::OnAdShown onAdShown,
                                Spotrel::OnImpressionTracked onImpressionTracked) {
    // The closing false overrides the default of Show, so a caller still waiting for an earlier
    // showing is not told that it failed.
    return Spotrel::Ads::Show(placement, std::move(onAdShown), std::move(onImpressionTracked), false);
}

}
