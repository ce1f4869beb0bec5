/*
 * Fills the shop banner from a Data value and passes the same offer on when the button is tapped.
 * The two factories differ in the price text and in the kind of purchase data. Initialize then
 * sets the texts, prepares the event for the tap and lists the benefits of the product's tier.
 */
#include "shop/vip/screens/VipShopBanner.h"

#include "shop/purchases/PurchaseExtensions.h"
#include "shop/vip/VipUpsellModalData.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<VipShopBanner> {
    static constexpr std::string_view name = "VipShopBanner";
    static constexpr FieldList fields{
        Member<&VipShopBanner::title>,
        Member<&VipShopBanner::costText>,
        Member<&VipShopBanner::benefitsTextLines>,
        Member<&VipShopBanner::bannerButton>,
    };
};
template struct Registered<VipShopBanner>;

VipShopBanner::Data VipShopBanner::Data::GetForFreeTrial(VIPProductStore::Row product) {
    return {TranslationStore::GetText("free"), TranslationStore::GetText("vip.shop_graphic.title"),
            VIPPurchaseData::ForFreeProduct(std::move(product))};
}

VipShopBanner::Data VipShopBanner::Data::GetForPaidPurchase(PurchaseStore::Row purchase) {
    // A null row has no price to format, so its cost text is empty.
    return {purchase ? PurchaseExtensions::PriceString(*purchase) : "",
            TranslationStore::GetText("vip.shop_graphic.title"), VIPPurchaseData::ForPaidProduct(purchase)};
}

void VipShopBanner::Initialize(Data const& data) {
    title->SetText(data.BannerTitle);
    costText->SetText(data.CostText);
    // Built here and not at the tap, so the offer carries the same cost text and product as the
    // banner.
    auto const offer = std::make_shared<VipUpsellModalData>(VipUpsellModalData{
        VipUpsellType::Default, VipUpsellShowReason::ShopBannerTapped, data.CostText, data.VipPurchaseData});
    bannerButton->SetAction(EventManager::Action(EventKeys::ShowVipUpsellModal, offer));
    auto const tier = data.VipPurchaseData.VipProduct->VIPTier();
    SetUpBenefitsSummary(tier ? tier->Benefits() : Model::VIPBenefits());
}

void VipShopBanner::SetUpBenefitsSummary(Model::VIPBenefits const& benefits) {
    for (std::size_t i = 0; i < benefitsTextLines.size(); ++i) {
        Text& line = *benefitsTextLines[i];
        line.Owner().SetActive(i < benefits.size());
        if (i >= benefits.size()) continue;
        bool const standsForTheRest = i + 1 == benefitsTextLines.size() && i + 1 < benefits.size();
        line.SetText(TextFormatter::LeadingBullet(standsForTheRest ? TranslationStore::GetText("vip.perks.and_more")
                                                                   : benefits[i]->DescriptionShort()));
    }
}
