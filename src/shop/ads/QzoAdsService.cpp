/*
 * Connects both ad facades to one shared gateway and holds the first caller's callback until the
 * ads library reports that it is initialized.
 */
#include "shop/ads/QzoAdsService.h"

#include "services/ads/gateways/TarvSpotrelGateway.h"
#include "services/ads/library/EventListenerManager.h"

void QzoAdsService::Initialize(Component& owner, Callback onComplete) {
    // A later call completes at once, even while the first is still waiting.
    if (std::exchange(started, true)) return void(SafeInvoke(onComplete));
    onInitializationCompleteCallback = std::move(onComplete);
    // Registered before the gateway is initialized, so the event cannot come too early to be
    // heard.
    Spotrel::EventListenerManager::AddMediationInitializedListener([this](auto const&) { OnInitializationComplete(); });
    auto const gateway = std::make_shared<SpotrelGateways::TarvSpotrelGateway>();
    interstitialAdFacade.Connect(gateway, owner);
    rewardedAdFacade.Connect(gateway, owner);
    gateway->Initialize(interstitialAdFacade.SpotrelPlacement(), rewardedAdFacade.SpotrelPlacement());
}

// Whoever waited may ask for an ad at once, so the facades come first.
void QzoAdsService::OnInitializationComplete() {
    rewardedAdFacade.InitializeAdLoadBackoff();
    interstitialAdFacade.InitializeAdLoadBackoff();
    SafeInvoke(std::exchange(onInitializationCompleteCallback, {}));
}
