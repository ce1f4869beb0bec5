// The large banners at the top of the home panel.
#pragma once
#include "lobby/screens/home/LobbyBannerCarousel.h"
#include "lobby/screens/home/LobbyBattlePassBanner.h"

namespace View {
class FreeCoins;
class HighlightedSpinnerBannerController;
}

class LobbyTopBannerCarousel : public LobbyBannerCarousel {
public:
    // Call it before UpdateBanners. Until then includesMoneyPot is false and the money pot is left
    // out.
    void Initialize();
    void UpdateBanners();
    bool IsShowingMoneyPot() const;
    View::HighlightedSpinnerBannerController& SpinnerBanner() const { return *spinnerBanner; }

private:
    friend struct Describe<LobbyTopBannerCarousel>;
    static bool IncludeMoneyPotBanner();

    Ref<View::FreeCoins> freeGiftbox;
    Ref<View::BattlePassProgressBanner> battlePassBanner;
    Ref<View::HighlightedSpinnerBannerController> spinnerBanner;
    // Remembers what this carousel's pass banner shows. The other carousel has its own, since each
    // compares against its own banner.
    LobbyBattlePassBanner seasonPass;
    bool includesMoneyPot = false;
};
