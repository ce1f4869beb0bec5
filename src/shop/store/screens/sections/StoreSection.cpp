/*
 * Sets up a section of the shop by handing its data to the header and then to the content, and
 * lets the content's answer about offers decide whether the whole section is visible.
 */
#include "shop/store/screens/sections/StoreSection.h"

#include "ui/ScreenKit.h"

template <> struct Describe<StoreSectionBannerCurrency> {
    static constexpr std::string_view name = "StoreSectionBannerCurrency";
    static constexpr FieldList fields{
        Member<&StoreSectionBannerCurrency::bannerImages>,
        Member<&StoreSectionBannerCurrency::title>,
        Member<&StoreSectionBannerCurrency::icons>,
    };
};
template struct Registered<StoreSectionBannerCurrency>;

template <> struct Describe<StoreSection> {
    static constexpr std::string_view name = "StoreSection";
    static constexpr FieldList fields{
        Member<&StoreSection::storeSectionBanner, Optional>,
        Member<&StoreSection::storeSectionContent>,
    };
};
template struct Registered<StoreSection>;

void StoreSectionBannerCurrency::Initialize(std::string const& currency, bool showHeader) {
    // A hidden header still gets its title and icons below.
    Owner().SetActive(showHeader);
    title->SetText(TranslationStore::GetText("item." + currency));
    for (auto const& icon : icons) icon->SetSprite(bannerImages->Get(currency));
}

void StoreSection::Initialize(StoreSectionData const& data) {
    Owner().SetName(data.Currency);
    if (storeSectionBanner) storeSectionBanner->Initialize(data.Currency, data.ShowHeader);
    Content().Initialize(data);
    // This has to follow the content's Initialize, because a content may read the stored section
    // data to find its offers.
    UpdateOffers();
}

void StoreSection::UpdateOffers() {
    // False hides the section and true shows it again, while no answer leaves its visibility as it
    // is.
    if (auto const hasOffers = Content().UpdateOffers()) Owner().SetActive(*hasOffers);
}
