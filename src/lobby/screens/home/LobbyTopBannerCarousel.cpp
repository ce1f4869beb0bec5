#include "lobby/screens/home/LobbyTopBannerCarousel.h"

#include "events/giftboxes/free/MoneyPot.h"
#include "events/giftboxes/screens/banners/FreeCoins.h"
#include "lobby/LobbyUIConfigurationReader.h"
#include "ui/ScreenKit.h"
#include "ui/lists/GenericCarousel.h"

template <> struct Describe<LobbyTopBannerCarousel> {
    using Base = LobbyBannerCarousel;
    static constexpr std::string_view name = "LobbyTopBannerCarousel";
    static constexpr FieldList fields{Field{"freeGiftbox", &LobbyTopBannerCarousel::freeGiftbox}};
};
template struct Registered<LobbyTopBannerCarousel>;

static constexpr std::string_view moneyPotBanner = "mystery_box";

bool LobbyTopBannerCarousel::IncludeMoneyPotBanner() {
    using namespace LobbyUIConfigurationReader;
    return FreeBoxBannerPosition() == FreeBoxBannerPositions::TopCenter && IsEnabled(moneyPotBanner);
}

void LobbyTopBannerCarousel::Initialize() {
    includesMoneyPot = IncludeMoneyPotBanner() && Model::MoneyPot::IsVisible();
    if (includesMoneyPot) freeGiftbox->Initialize("lobby");
    UpdateBanners();
}

void LobbyTopBannerCarousel::UpdateBanners() {
    // Not yet: spinners, battle pass. Their banners would follow the free box, which would stay first while its
    // tutorial is due.
    UpdateCarouselOrder({{moneyPotBanner, freeGiftbox->Owner(), includesMoneyPot, Model::MoneyPot::IsReady()}});
}

bool LobbyTopBannerCarousel::IsShowingMoneyPot() const { return freeGiftbox->Owner().ActiveSelf(); }
