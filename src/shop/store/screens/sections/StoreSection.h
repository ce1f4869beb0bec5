// A section of the shop or the mini store: a header and a content. A section of offers hides while there are none.
#pragma once
#include "engine/assets/AssetTable.h"
#include "shop/store/screens/sections/StoreSectionContentBase.h"

class Image;
class Text;

class StoreSectionBannerBase : public Component {
public:
    virtual void Initialize(std::string const& currency, bool showHeader) = 0;
};

class StoreSectionBannerCurrency : public StoreSectionBannerBase {
public:
    void Initialize(std::string const& currency, bool showHeader) override;

private:
    friend struct Describe<StoreSectionBannerCurrency>;

    std::shared_ptr<SpriteDictionary const> bannerImages;
    Ref<Text> title;
    std::vector<Ref<Image>> icons;
};

class StoreSection : public Component {
public:
    void Initialize(StoreSectionData const& data);
    std::string const& Currency() const { return Content().CurrencyData().Currency; }
    StoreSectionContentBase& Content() const { return *storeSectionContent; }
    void UpdateOffers();

private:
    friend struct Describe<StoreSection>;

    Ref<StoreSectionBannerBase> storeSectionBanner; // offers have none
    Ref<StoreSectionContentBase> storeSectionContent;
};
