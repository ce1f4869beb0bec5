// The banners at the top of the shop, and below them the one that promises members a game without ads.
#pragma once
#include "engine/values/Describe.h"
#include "shop/store/screens/sections/StoreSectionContentBase.h"

class GenericCarousel;
class JButton;
namespace Utilities {
class MultiPrefabInstantiator;
}

class StoreSectionContentOffer : public StoreSectionContentBase {
public:
    std::optional<bool> UpdateOffers() override;
    void DisableAdsBanner() override;

private:
    friend struct Describe<StoreSectionContentOffer>;

    void AddOfferBanners();
    void AddVipBanner();
    void AddSeasonPassBanner();
    void AddSpecialShopBanner();

    Ref<GenericCarousel> bannerCarousel;
    Ref<Utilities::MultiPrefabInstantiator> bannerInstantiator;
    Ref<JButton> vipNoAdsBanner;
};
