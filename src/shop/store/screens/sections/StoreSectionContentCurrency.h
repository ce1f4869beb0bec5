// The gems or the coins that the player's segment has on sale, from the cheapest on. Coins can also be had for an ad.
#pragma once
#include "engine/values/Describe.h"
#include "shop/store/screens/sections/StoreSectionContentBase.h"

// These types appear here only inside Ref, except for ItemList, which returns a reference. A
// caller that uses the returned list has to include its header.
class LabelBadge;
class PurchasePrice;
class RewardedAdButtonController;
class ScrollList;
class Text;
namespace Utilities {
class MultiPrefabInstantiator;
}

class StoreSectionContentCurrency : public StoreSectionContentBase {
public:
    void Initialize(StoreSectionData const& data) override;
    ScrollList& ItemList() const { return *itemList; }
    void OnShow() override;
    void DisableAdsBanner() override;

    void UpdateOptionalInfoMessage(std::optional<std::string> const& message) override;
    void PassLoggingContextToPurchases(std::shared_ptr<MiniStoreData const> const& context) override;
    void PassOutOfCurrencyMinistoreOptionalMessage(std::optional<std::string> const& message) override;

private:
    // The description in the source file takes pointers to the private fields, and a renamed field
    // has to be renamed there too.
    friend struct Describe<StoreSectionContentCurrency>;

    bool SellsGems() const;
    void InitializeAdFreeBanner();
    void FillItemList();
    void UpdateItemProducerBanner();
    void UpdateCoinSavings();
    void UpdateVIPInfo();
    void InitializeRewardedAd();
    void OnRewardedAdViewed() const;

    Ref<ScrollList> itemList;
    Ref<Utilities::MultiPrefabInstantiator> itemProducerInstantiator;
    Ref<SceneObject> adFreeBanner;
    Ref<PurchasePrice> adFreeInfoText;
    Ref<LabelBadge> optionalInfoMessage;
    Ref<SceneObject> vIPInfoSection;
    Ref<Text> vIPInfoText;
    Ref<SceneObject> rewardedAdButtonContainer;
    Ref<RewardedAdButtonController> rewardedAdButtonController;
    Ref<Text> rewardedAdLabel;
    // This stays null until a context is passed in, and null is then what rebuilt banners receive.
    std::shared_ptr<MiniStoreData const> miniStoreContext;
    // InitializeAdFreeBanner sets this once per Initialize, and FillItemList reads it for each
    // tile, so their order matters.
    bool showAdFreeBanner = false;
};
