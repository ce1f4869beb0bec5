/*
 * Answers like an ads library with no ad behind it. LoadAd reports success before it returns,
 * while ShowAd returns true at once and calls back later, first with a finished result and then
 * with made-up impression data. The wait runs on the component given to the constructor.
 */
#include "services/ads/gateways/FakeSpotrelGateway.h"

#include "core/Callback.h"
#include "engine/frame/Waiting.h"

namespace Services::AdService::SpotrelGateways {

void FakeSpotrelGateway::LoadAd(Spotrel::AdPlacement const&, Spotrel::OnAdLoaded onLoaded) {
    SafeInvoke(std::move(onLoaded), "", true);
}

bool FakeSpotrelGateway::ShowAd(Spotrel::AdPlacement const& placement, Spotrel::OnAdShown onAdShown,
                                Spotrel::OnImpressionTracked onImpressionTracked) {
    // Captures copies, because the placement comes in by reference and may be gone when the second
    // is over.
    Waiting::After(*behaviour, 1, [=] {
        SafeInvoke(onAdShown, Spotrel::AdPlacementShowResult{Spotrel::AdResult::Finished, placement});
        SafeInvoke(onImpressionTracked, CreateFakeImpressionData());
    });
    return true;
}

Spotrel::ImpressionData FakeSpotrelGateway::CreateFakeImpressionData() {
    return {"fake_adunit_id",     1.99,
            "fake_adgroup_type",  "fake_adunit_name",
            "fake_network_name",  "fake_adgroup_name",
            "fake_impression_id", "fake_precision"};
}

}
