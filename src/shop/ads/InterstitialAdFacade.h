// Ads that come unasked, between two screens. Beginners, members and players who bought their way out see none.
#pragma once
#include "shop/ads/BaseAdFacade.h"

namespace Services::AdService::AdFacades {

class InterstitialAdFacade : public BaseAdFacade {
public:
    InterstitialAdFacade()
        : BaseAdFacade(Spotrel::AdType::Interstitial) {}

    bool IsDisabled() const;
    // For good, and on all the player's devices.
    void SetIsDisabled(bool disabled);
    bool IsUserAboveMinLevel() const;
    bool IsEligible() const override { return !IsDisabled() && IsUserAboveMinLevel(); }
    bool CanShow() const { return IsReady() && IsEligible(); }

    // `onClose` is called exactly once.
    void Show(AdLoggingDetails const& loggingDetails, OnAdClosed onClose, bool force = false);

private:
    void OnAdShown(Spotrel::AdResult result, OnAdClosed const& onClose, TimeoutRefs const& timeoutRefs);
};

}
