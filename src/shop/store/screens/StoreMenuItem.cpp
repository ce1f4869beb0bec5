/*
 * Draws one shop tile for a purchase and turns a tap on it into a request to confirm. Initialize
 * stores what it is given, sets the looks that stay fixed, and then runs Refresh, which works out
 * what can change with time: amounts, stickers, badges and event marks. The listeners and the
 * setters for savings and the ad banner change at most a field and run Refresh again. A tap
 * gathers the stored values in a builder and triggers the confirmation dialog; the purchase itself
 * does not start here.
 */
#include "shop/store/screens/StoreMenuItem.h"

#include "core/collections/ListExtensions.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/texts/Utf8.h"
#include "data/settings/SettingsStore.h"
#include "events/LiveDynamicEvent.h"
#include "events/dice/DiceOfPurchases.h"
#include "events/specialshop/PlayerSpecialShopEvent.h"
#include "events/specialshop/SpecialShopPayloads.h"
#include "shop/PurchaseReports.h"
#include "shop/stamps/PlayerStampCardStore.h"
#include "shop/store/PurchaseConfirmationModalData.h"
#include "shop/store/screens/PurchasePrice.h"
#include "shop/store/screens/SavingStickersController.h"
#include "shop/store/screens/StoreBadges.h"
#include "shop/vip/VIPBenefitsHelper.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/buttons/LabelBadge.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<StoreMenuItem> {
    static constexpr std::string_view name = "StoreMenuItem";
    static constexpr FieldList fields{
        Member<&StoreMenuItem::storeIcons>,
        Member<&StoreMenuItem::currencyIcons>,
        Member<&StoreMenuItem::backgrounds>,
        Member<&StoreMenuItem::flashLightColorsDictionary>,
        Member<&StoreMenuItem::background>,
        Member<&StoreMenuItem::flashLight>,
        Member<&StoreMenuItem::outputIcon>,
        Member<&StoreMenuItem::outputAmountText>,
        Member<&StoreMenuItem::outputTextStrikethrough>,
        Member<&StoreMenuItem::costIcon>,
        Member<&StoreMenuItem::costText>,
        Member<&StoreMenuItem::adFreeIcon>,
        Member<&StoreMenuItem::savingsSticker>,
        Member<&StoreMenuItem::firstTimeBonusRibbon>,
        Member<&StoreMenuItem::firstTimeBonusNewAmountSticker>,
        Member<&StoreMenuItem::storeBadges>,
        Member<&StoreMenuItem::badgeParticleFx>,
        Member<&StoreMenuItem::stampCardIcon>,
        Member<&StoreMenuItem::vipBadge>,
        Member<&StoreMenuItem::buyButton>,
        Member<&StoreMenuItem::diceMarker>,
        Member<&StoreMenuItem::diceQuantity>,
        Member<&StoreMenuItem::specialShopEventIconButton>,
        Member<&StoreMenuItem::specialShopEventBorder>,
    };
};
template struct Registered<StoreMenuItem>;

void StoreMenuItem::Initialize(PurchaseStore::Row sold, int index, SavingsDiscount discount, StoreBadgeType badge,
                               bool inMiniStore, bool adFree) {
    // The fields have to be filled before ShowLooks and Refresh, since both read purchase and
    // Refresh also reads the index, savings, badge and ad flag.
    purchase = std::move(sold);
    itemIdx = index;
    savings = discount;
    badgeType = badge;
    isInMiniStore = inMiniStore;
    showAdFree = adFree;

    Owner().SetName(purchase->Reference);
    ShowLooks();
    Refresh();
    buyButton->SetAction([this] { AskToConfirm(); });
    // Every listener runs the whole Refresh rather than one part of it, because Refresh asks the
    // stores anew and so needs nothing from the event's own arguments.
    Listen(EventKeys::OnVipStatusChanged, [this](bool) { Refresh(); });
    Listen(EventKeys::NewStageUnlocked, [this](auto const&...) { Refresh(); });
    Listen(EventKeys::StampCardUpdated, [this] { Refresh(); });
    for (auto const key : {EventKeys::DisplayActiveEventsChanged, EventKeys::DiceEventProgressCompleted})
        Listen(key, [this] { Refresh(); });
    Listen(EventKeys::PurchaseFirstTimeBonusesUpdated, [this] { Refresh(); });
}

Model::ItemAmountWithData StoreMenuItem::MainOutput() const {
    // The first entry of the output stands for the whole purchase on the tile. ShowAmount reads
    // the counterpart list without the first time bonus, so the two amounts can differ.
    return ListExtensions::First(purchase->GetFinalOutput());
}

void StoreMenuItem::ShowLooks() {
    std::string const item = MainOutput().ItemReference;
    // The picture is looked up by purchase, but background and light by the item sold, so two
    // packs of the same item share their colours and still have their own pictures.
    outputIcon->SetSprite(storeIcons->Get(purchase->Reference));
    background->SetSprite(backgrounds->Get(item));
    flashLight->SetTint(flashLightColorsDictionary->Get(item));
    costText->ShowCost(purchase);
    costIcon->SetSprite(currencyIcons->Get(ItemStore::HARD_CURRENCY));
    // The icon stands beside the price only when the purchase is paid in hard currency; for other
    // inputs the cost text stands alone.
    costIcon->Owner().SetActive(purchase->InputItem == ItemStore::HARD_CURRENCY);
}

void StoreMenuItem::Refresh() {
    // Asked once and handed to the three methods below, so that amount, stickers and badges agree
    // within one refresh.
    bool const firstTime = purchase->EligibleForFirstPurchaseBonus();
    ShowAmount(firstTime);
    ShowStickers(firstTime);
    ShowBadges(firstTime);
    stampCardIcon->SetActive(std::ranges::any_of(Model::PlayerStampCardStore::All(),
                                                 [this](auto const& card) { return card.Accepts(*purchase); }));
    // With the setting off the count is 0 without asking DiceOfPurchases, and 0 hides the marker.
    int const dice =
        SettingsStore::GetBool(Model::Settings::DICE_SHOW_STORE_QUANTITY) ? DiceOfPurchases::CountFor(*purchase) : 0;
    diceMarker->SetActive(dice > 0);
    diceQuantity->SetText(NumberText(dice));
    ShowSpecialShopEvent();
    adFreeIcon->SetActive(showAdFree);
    vipBadge->SetActive(VIPBenefitsHelper::EligibleForBonusCoinsFromShop() &&
                        MainOutput().ItemReference == ItemStore::SOFT_CURRENCY);
}

void StoreMenuItem::ShowSpecialShopEvent() {
    auto const player = PlayerSpecialShopEventStore::RunningFor(*purchase);
    specialShopEventIconButton->SetActive(player.has_value());
    specialShopEventBorder->SetActive(player.has_value());
    // Without a running event both parts are already hidden, and player must not be read below.
    if (!player) return;
    specialShopEventIconButton->SetIcon(player->DynamicEvent()->Icon());
    specialShopEventIconButton->SetAction(
        EventManager::Action(EventKeys::ShowSpecialShopEventInfoModal, SpecialShopEventInfoModalData()));
}

void StoreMenuItem::ShowAmount(bool firstTime) {
    // The tile text keeps the regular amount even when the bonus is due. If the lists hold 1000
    // without the bonus and 2000 with it, 1000 appears struck through here and ShowStickers puts
    // 2000 on the new amount sticker.
    int const regular = ListExtensions::First(purchase->GetFinalOutputWithoutFirstTimeBonus()).Amount();
    outputAmountText->SetText(TextFormatter::Cash(regular) + (showAdFree ? " +" : ""));
    outputTextStrikethrough->SetActive(firstTime);
}

void StoreMenuItem::ShowStickers(bool firstTime) {
    firstTimeBonusNewAmountSticker->SetActive(firstTime);
    firstTimeBonusNewAmountSticker->UpdateText(TextFormatter::Cash(MainOutput().Amount()));
    // The first tile is what the others are better than.
    firstTime || itemIdx == 0 ? savingsSticker->Hide() : savingsSticker->ShowBonusSticker(savings);
}

void StoreMenuItem::ShowBadges(bool firstTime) {
    // Rounds the multiplier to two decimals for the ribbon, with halves going to the even digit:
    // 1.125 gives 112.5, then 112, and so 1.12.
    float const multiplier = RoundHalfToEven(purchase->FirstPurchaseMultiplier * 100) / 100;
    firstTimeBonusRibbon->SetActive(firstTime);
    firstTimeBonusRibbon->UpdateText(
        Utf8::ToUpper(TranslationStore::Format("shop.first_time_purchase.bonus_ribbon", {multiplier})));
    // While the first time ribbon shows, the usual badge gives way to None. The particles follow
    // what Init returns for the badge it was given.
    badgeParticleFx->SetActive(storeBadges->Init(firstTime ? StoreBadgeType::None : badgeType));
}

void StoreMenuItem::ScaleOutputIcon(float scaleFactor) {
    auto& icon = outputIcon->Owner().Transform();
    // The factor is added, not multiplied: a scale of 1 with a factor of 0.25 becomes 1.25, and a
    // second such call makes it 1.5. Call it once for each tile.
    icon.SetScale(icon.Scale() + Vector2{scaleFactor, scaleFactor});
}

void StoreMenuItem::UpdateSavings(SavingsDiscount discount) {
    // Stored as well as drawn, because AskToConfirm reads the same field at the next tap.
    savings = discount;
    Refresh();
}

void StoreMenuItem::DisableAdsBanner() {
    // Takes away both the icon and the " +" behind the amount; only another Initialize can bring
    // them back.
    showAdFree = false;
    Refresh();
}

void StoreMenuItem::AskToConfirm() const {
    // The reported place depends on whether a logging context was set, while isInMiniStore only
    // reaches the builder below.
    std::string const location = miniStoreLoggingContext ? "mini_store" : "store";
    QuizoraLogger::StoreProductClick(*purchase, location);

    auto builder = PurchaseConfirmationModalData::Builder::BuilderForStoreContext(purchase, !isInMiniStore);
    // The dialog gets the same picture as the tile, so the player recognises what was tapped.
    builder.SetCustomOutputItemSprite(storeIcons->Get(purchase->Reference))
        .SetEfficiencyBadgeType(badgeType)
        .SetPurchaseButtonActionForStoreContext(
            {purchase, location, "", miniStoreLoggingContext, outOfCurrencyMiniStoreOptionalMessage});
    // Eligibility is asked again at the tap, and as on the tile the savings sticker yields to a
    // first time bonus.
    if (!purchase->EligibleForFirstPurchaseBonus()) builder.ShowBonusSticker(savings);
    EventManager::Trigger(EventKeys::ShowPurchaseConfirmationModal, builder.Build());
}
