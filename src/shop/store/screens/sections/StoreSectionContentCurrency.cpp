/*
 * Fills a shop section that sells one currency, gems or coins, and keeps it up to date while it is
 * open. The setup stores the section data first, since nearly every later step reads the currency
 * or the mini store flag from it, and then builds the tiles, the producer banners and the ad
 * button. After that, events drive the changes: a gain of the currency clears the message, and a
 * new membership status or stage recalculates the coin savings. The mini store context is kept,
 * because producer banners are rebuilt and need it again.
 */
#include "shop/store/screens/sections/StoreSectionContentCurrency.h"

#include "app/Quizora.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/RewardPayloads.h"
#include "shop/MissingRow.h"
#include "shop/ads/QzoAdsService.h"
#include "shop/ads/screens/RewardedAdButtonController.h"
#include "shop/producers/screens/ItemProducerBannerController.h"
#include "shop/store/StoreItemHelper.h"
#include "shop/store/StoreSegmentHelper.h"
#include "shop/store/screens/PurchasePrice.h"
#include "shop/store/screens/StoreMenuItem.h"
#include "shop/vip/VIPBenefitsHelper.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/LabelBadge.h"
#include "ui/format/TextFormatter.h"
#include "ui/lists/ScrollList.h"

template <> struct Describe<StoreSectionContentCurrency> {
    static constexpr std::string_view name = "StoreSectionContentCurrency";
    static constexpr FieldList fields{
        Member<&StoreSectionContentCurrency::itemList>,
        Member<&StoreSectionContentCurrency::itemProducerInstantiator>,
        Member<&StoreSectionContentCurrency::adFreeBanner>,
        Member<&StoreSectionContentCurrency::adFreeInfoText>,
        Member<&StoreSectionContentCurrency::optionalInfoMessage>,
        Member<&StoreSectionContentCurrency::vIPInfoSection>,
        Member<&StoreSectionContentCurrency::vIPInfoText>,
        Member<&StoreSectionContentCurrency::rewardedAdButtonContainer>,
        Member<&StoreSectionContentCurrency::rewardedAdButtonController>,
        Member<&StoreSectionContentCurrency::rewardedAdLabel>,
    };
};
template struct Registered<StoreSectionContentCurrency>;

using Services::AdService::AdFacades::RewardedAdFacade;

void StoreSectionContentCurrency::Initialize(StoreSectionData const& data) {
    StoreSectionContentBase::Initialize(data);
    // This comes before the list is filled, because the tiles read showAdFreeBanner to decide
    // whether they carry the ad-free mark.
    InitializeAdFreeBanner();
    FillItemList();
    UpdateOptionalInfoMessage(std::nullopt);
    // The message goes once the player has gained some of this section's currency. A change from
    // 50 to 80 clears it, a change from 80 to 30 does not, and neither does a gain of another
    // item.
    Listen(EventKeys::InventoryChanged, [this](auto const& change) {
        if (change.ItemReference == CurrencyData().Currency && change.QuantityAfter > change.QuantityBefore)
            UpdateOptionalInfoMessage(std::nullopt);
    });
    UpdateVIPInfo();
    Listen(EventKeys::OnVipStatusChanged, [this](bool) {
        UpdateVIPInfo();
        UpdateCoinSavings();
    });
    Listen(EventKeys::NewStageUnlocked, [this](auto const&) { UpdateCoinSavings(); });
    // With the setting off, the container of the producer banners is given the list's position
    // among the siblings. With it on, the layout stays as it was built.
    if (!SettingsStore::GetBool(Model::Settings::ITEM_PRODUCER_STORE_IN_SECTION_FIRST))
        itemProducerInstantiator->Owner().SetSiblingIndex(itemList->Owner().SiblingIndex());
    UpdateItemProducerBanner();
    InitializeRewardedAd();
}

bool StoreSectionContentCurrency::SellsGems() const { return CurrencyData().Currency == ItemStore::HARD_CURRENCY; }

void StoreSectionContentCurrency::InitializeAdFreeBanner() {
    showAdFreeBanner = CurrencyData().EligibleToShowAdFreeBanner && SellsGems() && ABTests::IsInactive(ABTests::VIP) &&
                       !QzoAdsService::Instance().InterstitialAd().IsDisabled();
    adFreeBanner->SetActive(showAdFreeBanner);
    if (!showAdFreeBanner) return;
    int const least = SettingsStore::GetInt(Model::Settings::MIN_IAP_FOR_AD_FREE);
    // The price has to match the setting exactly. With a setting of 499, an ad-disabling purchase
    // at 499 is found and one at 999 is passed over.
    auto const cheapest = PurchaseStore::Find(
        [&](Model::Purchase const& purchase) { return purchase.DisablesAds() && purchase.InputQuantityRaw == least; });
    adFreeInfoText->ShowCost(cheapest, "store.adfree_info");
}

void StoreSectionContentCurrency::FillItemList() {
    using namespace StoreSegmentHelper;
    auto entries = GetSegmentPurchasesForShop(SellsGems() ? HardCurrencyPlacement : SoftCurrencyPlacement,
                                              *PlayerStats::GetUserInstance(), CurrencyData().ShopPlacement);
    // Purchases without output are logged and dropped before the sort, so that the tile indexes
    // and the icon steps count only what is shown.
    std::erase_if(entries, [](auto const& entry) {
        if (entry.Purchase()->Output.empty()) LogMissingRow("output of", entry.PurchaseReference);
        return entry.Purchase()->Output.empty();
    });
    // The sort is stable, so purchases at the same price keep the order in which the segment lists
    // them.
    std::ranges::stable_sort(entries, {}, [](auto const& entry) { return entry.Purchase()->GetInputQuantity(); });

    constexpr float growthOfLastIcon = 0.35f;
    // Icons grow evenly from the first tile to the last. With five entries there are 4 steps, so
    // index 0 adds 0, index 2 adds 0.175 and index 4 adds 0.35. The lower bound of 1 keeps a
    // single entry from dividing 0 by 0, and casting before the subtraction keeps an empty list
    // from wrapping around.
    float const steps = std::max(1.f, static_cast<float>(entries.size()) - 1);
    itemList->AddItemsAndInit<StoreMenuItem>(entries, [&](StoreMenuItem& tile, auto const& entry, int index) {
        auto const purchase = entry.Purchase();
        // Gem savings are worked out against the whole set on sale, coin savings from the purchase
        // alone. That is why UpdateCoinSavings can refresh a tile without the list of entries.
        auto const savings = SellsGems() ? StoreItemHelper::CalculateSavingsAsSet(*purchase, entries)
                                         : StoreItemHelper::CalculateSavingsForPurchase(*purchase);
        tile.Initialize(purchase, index, savings, entry.BadgeTypeOverrideEnum(), CurrencyData().IsInMiniStore,
                        showAdFreeBanner && purchase->DisablesAds());
        tile.ScaleOutputIcon(growthOfLastIcon * static_cast<float>(index) / steps);
    });
}

void StoreSectionContentCurrency::UpdateItemProducerBanner() {
    // The banners are rebuilt from nothing, since this runs again on each update of the coin
    // savings and would otherwise add the same listings twice.
    itemProducerInstantiator->DestroyAllObjects();
    for (auto const& listing : ItemProducerListing::ForSection(CurrencyData())) {
        Ref const banner(*itemProducerInstantiator->InstantiateOneOfMany<ItemProducerBannerController>());
        // The callback holds its own copy of the Ref, so it still knows which banner to remove
        // after this loop has ended.
        banner->Initialize(listing, CurrencyData().IsInMiniStore,
                           [this, banner] { itemProducerInstantiator->DestroyObject(banner->Owner()); });
    }
    // An empty container is switched off.
    itemProducerInstantiator->Owner().SetActive(itemProducerInstantiator->GetObjectCount() > 0);
}

// Coins come in steps, so a bonus on all packs changes which is better by how much.
void StoreSectionContentCurrency::UpdateCoinSavings() {
    if (SellsGems()) return;
    UpdateItemProducerBanner();
    // The banners have just been created anew and lack the logging context, so the remembered one
    // is handed out again. The argument is the member itself, so the assignment in there changes
    // nothing.
    PassLoggingContextToPurchases(miniStoreContext);
    itemList->ForEach<StoreMenuItem>(
        [](StoreMenuItem& tile) { tile.UpdateSavings(StoreItemHelper::CalculateSavingsForPurchase(tile.Purchase())); });
}

void StoreSectionContentCurrency::UpdateVIPInfo() {
    // Only the visibility depends on the currency and the bonus. The text is set in either case,
    // with the multiplier turned into a percentage: 0.25 becomes 25.
    vIPInfoSection->SetActive(!SellsGems() && VIPBenefitsHelper::EligibleForBonusCoinsFromShop());
    vIPInfoText->SetText(
        TranslationStore::Format("store.vip_info", {VIPBenefitsHelper::GetBonusCoinsFromShopMultiplier() * 100}));
}

void StoreSectionContentCurrency::InitializeRewardedAd() {
    rewardedAdButtonController->Initialize(CurrencyData().IsInMiniStore ? "mini_store" : "lobby", "store",
                                           [this] { OnRewardedAdViewed(); });
    // The first display takes the same path as a later reopening.
    OnShow();
}

// A purchase hides the button until the shop is opened again.
void StoreSectionContentCurrency::OnShow() {
    // The conditions are read anew on each call, so a player who has reached the level in the
    // meantime gets the offer at the next opening. Being exactly at the minimum level is enough.
    bool const offered = !SellsGems() &&
                         SettingsStore::GetBool(Model::Settings::REWARDED_AD_STORE_ENABLED_SOFT_CURRENCY) &&
                         Quizora::User->Level >= SettingsStore::GetInt(Model::Settings::AD_MIN_LEVEL);
    rewardedAdButtonController->ToggleForceHidden(!offered);
    rewardedAdButtonContainer->SetActive(offered);
    rewardedAdLabel->SetText(TranslationStore::GetText("store.free_coins") + " +" +
                             TextFormatter::Cash(RewardedAdFacade::AdSoftCurrency().Amount()));
}

void StoreSectionContentCurrency::OnRewardedAdViewed() const {
    // The coins are granted while the payload is being built, thus before the event is triggered.
    // The modal receives what was granted.
    EventManager::Trigger(
        EventKeys::ShowItemClaimModal,
        {.Title = TranslationStore::GetText("item_claim_modal.title.rewarded_ad"),
         .GrantedRewards = RewardedAdFacade::GrantAdSoftCurrency(CurrencyData().IsInMiniStore ? "impulse" : "store")});
}

void StoreSectionContentCurrency::DisableAdsBanner() {
    adFreeBanner->SetActive(false);
    itemList->ForEach<StoreMenuItem>([](StoreMenuItem& tile) { tile.DisableAdsBanner(); });
}

void StoreSectionContentCurrency::UpdateOptionalInfoMessage(std::optional<std::string> const& message) {
    // Without a message the badge is hidden and its old text is cleared.
    optionalInfoMessage->SetActive(message.has_value());
    optionalInfoMessage->UpdateText(message.value_or(""));
}

void StoreSectionContentCurrency::PassLoggingContextToPurchases(std::shared_ptr<MiniStoreData const> const& context) {
    // The context is remembered for banners that are created after this call.
    miniStoreContext = context;
    itemList->ForEach<StoreMenuItem>([&](StoreMenuItem& tile) { tile.UpdateLoggingContext(context); });
    for (SceneObject* const banner : itemProducerInstantiator->LivingObjects())
        banner->Get<ItemProducerBannerController>()->UpdateLoggingContext(context);
}

void StoreSectionContentCurrency::PassOutOfCurrencyMinistoreOptionalMessage(std::optional<std::string> const& message) {
    itemList->ForEach<StoreMenuItem>(
        [&](StoreMenuItem& tile) { tile.UpdateOutOfCurrencyMiniStoreOptionalMessage(message); });
}
