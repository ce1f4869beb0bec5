#include "lobby/screens/home/LobbyTopBannerCarousel.h"

#include "events/giftboxes/free/MoneyPot.h"
#include "events/giftboxes/screens/banners/FreeCoins.h"
#include "lobby/LobbyUIConfigurationReader.h"
#include "ui/ScreenKit.h"
#include "ui/lists/GenericCarousel.h"

template <> struct Describe<LobbyTopBannerCarousel> {
    using Base = LobbyBannerCarousel;
    static constexpr std::string_view name = "LobbyTopBannerCarousel";
    static constexpr FieldList fields{Field{"freeGiftbox", &LobbyTopBannerCarousel::freeGiftbox},
                                      Field{"battlePassBanner", &LobbyTopBannerCarousel::battlePassBanner}};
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
    using namespace LobbyUIConfigurationReader;
    bool const onTop = BattlePassBannerPosition() == BattlePassBannerPositions::TopCenter;
    auto const pass = onTop ? seasonPass.Update(*battlePassBanner, true) : LobbyBattlePassBanner::Status();
    // Not yet: spinners. Their banner would stand between these two, and the free box stay first while its tutorial is
    // due.
    UpdateCarouselOrder({{moneyPotBanner, freeGiftbox->Owner(), includesMoneyPot, Model::MoneyPot::IsReady()},
                         {"battle_pass", battlePassBanner->Owner(), pass.Qualifies, pass.Claimable}});
}

bool LobbyTopBannerCarousel::IsShowingMoneyPot() const { return freeGiftbox->Owner().ActiveSelf(); }
