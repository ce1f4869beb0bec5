// The large banners at the top of the home panel.
#pragma once
#include "lobby/screens/home/LobbyBannerCarousel.h"
#include "lobby/screens/home/LobbyBattlePassBanner.h"

namespace View {
class FreeCoins;
}

class LobbyTopBannerCarousel : public LobbyBannerCarousel {
public:
    void Initialize();
    void UpdateBanners();
    bool IsShowingMoneyPot() const;

private:
    friend struct Describe<LobbyTopBannerCarousel>;
    static bool IncludeMoneyPotBanner();

    Ref<View::FreeCoins> freeGiftbox;
    Ref<View::BattlePassProgressBanner> battlePassBanner;
    LobbyBattlePassBanner seasonPass;
    bool includesMoneyPot = false;
};
