/*
 * Builds the carousel of banners at the top of the shop and reports whether there is anything in
 * it. Each update throws the old banners away and adds new ones in a fixed order: offers,
 * membership, then season pass and special shop, which the mini store leaves out. The helpers add
 * a banner only if they find something to sell or announce, so the number of objects at the end is
 * the answer. StoreSection uses that answer to show or hide the section.
 */
#include "shop/store/screens/sections/StoreSectionContentOffer.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "events/LiveDynamicEvent.h"
#include "events/battlepass/BattlePassEvents.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "events/battlepass/screens/banners/BattlePassShopBanner.h"
#include "events/specialshop/PlayerSpecialShopEvent.h"
#include "events/specialshop/SpecialShopPayloads.h"
#include "events/specialshop/screens/SpecialShopEventBanner.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "shop/offers/OfferManager.h"
#include "shop/offers/screens/LTOBanner.h"
#include "shop/records/Offer.h"
#include "shop/vip/VIPHelper.h"
#include "shop/vip/VipUpsellModalData.h"
#include "shop/vip/screens/VipShopBanner.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/lists/GenericCarousel.h"

template <> struct Describe<StoreSectionContentOffer> {
    static constexpr std::string_view name = "StoreSectionContentOffer";
    static constexpr FieldList fields{
        Member<&StoreSectionContentOffer::bannerCarousel>,
        Member<&StoreSectionContentOffer::bannerInstantiator>,
        Member<&StoreSectionContentOffer::vipNoAdsBanner>,
    };
};
template struct Registered<StoreSectionContentOffer>;

std::optional<bool> StoreSectionContentOffer::UpdateOffers() {
    // Asked first: noticing that the membership has ended updates the offers, too.
    bool const sellsMembership = VIPHelper::ShouldShowVIPPurchaseInStore();
    bannerInstantiator->DestroyAllObjects();
    AddOfferBanners();
    if (sellsMembership) AddVipBanner();
    if (!CurrencyData().IsInMiniStore) {
        AddSeasonPassBanner();
        AddSpecialShopBanner();
    }
    // Nothing below is touched in this case, as the section gets hidden. The carousel keeps its
    // former setup until an update finds a banner.
    if (bannerInstantiator->GetObjectCount() == 0) return false;

    // The carousel takes the objects that exist at this moment, so all banners have to be added
    // before. It then starts at the first one, which is an offer whenever one was added.
    bannerCarousel->Initialize(bannerInstantiator->InstantiatedObjects());
    bannerCarousel->SelectCarouselItem(0, false);
    vipNoAdsBanner->SetActive(VIPHelper::ShouldShowAdFreePerkBannerInStore());
    vipNoAdsBanner->SetAction([] {
        // The data is asked for at the tap and not when the banner is set up. If there is none,
        // the tap does nothing.
        if (auto const data = VipUpsellModalData::ForSimplePurchase(VipUpsellShowReason::ShopNoAdsBannerTapped))
            EventManager::Trigger(EventKeys::ShowVipUpsellModal, data);
    });
    return true;
}

// The mini store has one place only, so that the most important one stands there, and of two the one that ends first.
void StoreSectionContentOffer::AddOfferBanners() {
    bool const mini = CurrencyData().IsInMiniStore;
    auto const placement = mini ? Model::ShopPlacements::Mini : CurrencyData().ShopPlacement;
    int index = 0;
    // The index counts the banners placed, not the offers looked at. If the second of three offers
    // is not valid for this placement, the other two get 0 and 1.
    for (auto const& running :
         mini ? OfferManager::CurrentlyActiveOffersShowableInMiniStore() : OfferManager::CurrentlyActiveOffers())
        if (running.Offer()->IsShopPlacementValid(placement))
            bannerInstantiator->InstantiateByDictionary<LTOBanner>("lto")->Initialize(running, index++, mini);
}

void StoreSectionContentOffer::AddVipBanner() {
    // A player who may have a trial still gets the paid purchase if no trial product is found.
    auto const trial = VIPHelper::EligibleForFreeTrial() ? VIPHelper::GetSimpleVIPFreeTrialProduct() : nullptr;
    auto const data = trial ? VipShopBanner::Data::GetForFreeTrial(trial)
                            : VipShopBanner::Data::GetForPaidPurchase(VIPHelper::GetSimpleVIPPurchase());
    // The paid purchase can lack a product as well, and then no banner is added.
    if (data.VipPurchaseData.VipProduct)
        bannerInstantiator->InstantiateByDictionary<VipShopBanner>("vip")->Initialize(data);
}

// Who has the premium pass sees nothing of it here.
void StoreSectionContentOffer::AddSeasonPassBanner() {
    auto const pass = Model::PlayerBattlePassStore::FirstActive();
    if (!pass || pass->HasUnlockedPaidRewardTrack) return;
    // The event supplies its own banner template, and without one the pass is left out.
    if (auto const banner = BattlePassEvents::GetShopBanner(*pass->BattlePassEvent))
        bannerInstantiator->InstantiateOneOfMany<View::BattlePassShopBanner>(banner)->Initialize(
            EventManager::Action(EventKeys::PurchaseBattlePassPremium, QuizoraLogger::LocationContext::Store), *pass);
}

void StoreSectionContentOffer::AddSpecialShopBanner() {
    auto const player = PlayerSpecialShopEventStore::Running();
    if (!player) return;
    if (auto const banner = player->DynamicEvent()->GetAsset<Template>("ShopBannerPrefab"))
        bannerInstantiator->InstantiateOneOfMany<SpecialShopEventBanner>(banner)->Initialize(
            EventManager::Action(EventKeys::ShowSpecialShopEventInfoModal, SpecialShopEventInfoModalData()));
}

// This lasts until the next UpdateOffers with banners, which asks VIPHelper again.
void StoreSectionContentOffer::DisableAdsBanner() { vipNoAdsBanner->SetActive(false); }
