/*
 * Draws the content of the purchase confirmation dialog from one data object. Show looks up the
 * main item once and passes it to one method for each part: picture, quantity, extras, price and
 * praise. It can be called repeatedly on the same view, for example when events change, so each
 * part sets its pieces both on and off and leaves nothing from the last call. Besides drawing, it
 * notes where the currency icon stands, which the dialog uses as the source of the reveal.
 */
#include "shop/store/screens/dialogs/PurchaseConfirmationView.h"

#include "core/scene/ImageElementExtensions.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/LiveDynamicEvent.h"
#include "events/dice/DiceOfPurchases.h"
#include "events/specialshop/PlayerSpecialShopEvent.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "lobby/experts/records/EquippableItem.h"
#include "lobby/experts/screens/cards/ExpertProgressBar.h"
#include "rewards/ItemNames.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "shop/records/ItemProducer.h"
#include "shop/store/PurchaseConfirmationModalData.h"
#include "shop/store/screens/SavingStickersController.h"
#include "shop/store/screens/StoreBadges.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/LabelBadge.h"
#include "ui/format/TextFormatter.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

template <> struct Describe<PurchaseConfirmationView> {
    static constexpr std::string_view name = "PurchaseConfirmationView";
    static constexpr FieldList fields{
        Member<&PurchaseConfirmationView::title>,
        Member<&PurchaseConfirmationView::storeTopper>,
        Member<&PurchaseConfirmationView::starburst>,
        Member<&PurchaseConfirmationView::starburstColors>,
        Member<&PurchaseConfirmationView::outputIcon>,
        Member<&PurchaseConfirmationView::customOutputIcon>,
        Member<&PurchaseConfirmationView::avatarSlot>,
        Member<&PurchaseConfirmationView::quantityContainer>,
        Member<&PurchaseConfirmationView::currencyIcon>,
        Member<&PurchaseConfirmationView::quantityText>,
        Member<&PurchaseConfirmationView::producerPanel>,
        Member<&PurchaseConfirmationView::dailyAmount>,
        Member<&PurchaseConfirmationView::expertProgressBar>,
        Member<&PurchaseConfirmationView::extraOutputs>,
        Member<&PurchaseConfirmationView::vipContainer>,
        Member<&PurchaseConfirmationView::diceContainer>,
        Member<&PurchaseConfirmationView::diceText>,
        Member<&PurchaseConfirmationView::specialShopContainer>,
        Member<&PurchaseConfirmationView::specialShopIcon>,
        Member<&PurchaseConfirmationView::specialShopText>,
        Member<&PurchaseConfirmationView::vipAmount>,
        Member<&PurchaseConfirmationView::remainingText>,
        Member<&PurchaseConfirmationView::rarityLabel>,
        Member<&PurchaseConfirmationView::rarityColors>,
        Member<&PurchaseConfirmationView::badges>,
        Member<&PurchaseConfirmationView::stickers>,
        Member<&PurchaseConfirmationView::inputIcon>,
        Member<&PurchaseConfirmationView::inputText>,
    };
};
template struct Registered<PurchaseConfirmationView>;

namespace {

using ItemType = Model::Item::Types;

// These two are written in the Cash format for amounts and prices; other items get Count for
// amounts and Commas for prices.
bool IsCoinsOrGems(std::string const& item) {
    return item == ItemStore::SOFT_CURRENCY || item == ItemStore::HARD_CURRENCY;
}

// What is worn on the picture of the player is shown there.
EquippableItemStore::Row Wearable(Model::Item const& item) {
    // The cosmetic lookup is made only for items of that type; others give null at once.
    auto const cosmetic = item.Type == ItemType::Cosmetic ? EquippableItemStore::Get(item.Reference) : nullptr;
    // Stamps are cosmetics too, but are not worn on the avatar, so they fall back to the usual
    // icon.
    return cosmetic && cosmetic->Slot != Model::EquippableItem::Slots::Stamp ? cosmetic : nullptr;
}

void ShowSingleIcon(Utilities::PrefabInstantiator& slot, std::string const& item, bool shown) {
    slot.Owner().SetActive(shown);
    // The icon is set only when it will be seen, so a hidden slot causes no lookup for an item
    // that may have no icon.
    if (shown) ItemIconHelper::Instance().SetIcon(slot, ItemIconDescriptor(item, ItemIconHelper::SINGLE));
}

}

void PurchaseConfirmationView::Show(Data const& data) {
    auto const row = ItemStore::Get(data.MainOutputItem.ItemReference);
    // An unknown item becomes a default one. ShowPicture and ShowQuantity recognise it by its
    // empty Reference and leave out the usual icon and the quantity.
    Model::Item const item = row ? *row : Model::Item();
    title->SetText(data.Name);
    storeTopper->SetActive(data.ShowStoreTopper);
    ShowPicture(data, item);
    ShowQuantity(data, item);
    ShowExtras(data);
    ShowPrice(data);
    ShowPraise(data, item);
}

// Chooses the picture: the player's avatar for something worn, the given sprite if there is one,
// and otherwise the item's usual icon.
void PurchaseConfirmationView::ShowPicture(Data const& data, Model::Item const& item) {
    starburst->SetTint(starburstColors->Get(item.Reference));
    ImageExtensions::SetSpriteHideIfNull(*customOutputIcon, data.SpecificOutputItemSprite);

    auto const wearable = Wearable(item);
    avatarSlot->Owner().SetActive(wearable != nullptr);
    if (wearable) {
        auto& avatar = *avatarSlot->Instantiate<UserAvatarDisplay>();
        avatar.InitializeForLocalUser();
        // Initializing for the local user sets up listeners as well. They are dropped so that a
        // later change to the player's own outfit cannot replace the item being previewed.
        avatar.RemoveListenersForAllEvents();
        bool const hat = wearable->Slot == Model::EquippableItem::Slots::Hat;
        // A hat goes into the first argument and anything else into the second; the other one
        // stays empty, so the preview names only the item on sale.
        avatar.UpdateEquippedItems(hat ? item.Reference : "", hat ? "" : item.Reference);
    }

    // Coins without a sprite of their own pass this test; a hat fails it because the avatar shows
    // it, and an unknown item because it has no Reference.
    bool const usual = !wearable && !data.SpecificOutputItemSprite && !item.Reference.empty();
    // Only hard currency during the active test is drawn as a single piece; everything else uses
    // the icon for several.
    bool const single = item.Reference == ItemStore::HARD_CURRENCY && ABTests::IsActive(ABTests::QUICK_HITS_UX);
    outputIcon->Owner().SetActive(usual);
    if (usual)
        ItemIconHelper::Instance().SetIcon(
            *outputIcon, {data.MainOutputItem, false, single ? ItemIconHelper::SINGLE : ItemIconHelper::MULTIPLE});
}

void PurchaseConfirmationView::ShowQuantity(Data const& data, Model::Item const& item) {
    auto const producer = item.Type == ItemType::ItemProducer ? ItemProducerStore::Get(item.Reference) : nullptr;
    // A producer without output is treated like an ordinary item, which keeps the front() calls
    // below from reading an empty list.
    bool const produces = producer && !producer->Output.empty();
    producerPanel->SetActive(produces);
    if (produces) dailyAmount->Initialize(producer->Output.front(), {.Type = ItemIconHelper::SINGLE});

    // A producer is measured by all that it is going to give.
    auto const total = produces ? producer->TotalOutput().front() : data.MainOutputItem;
    // Judged by the total, not by the item bought: a producer of coins counts as currency here,
    // although its own reference is not coins.
    bool const currency = IsCoinsOrGems(total.ItemReference);
    // Cosmetics show no quantity, and an unknown item has none to show.
    quantityContainer->SetActive(item.Type != ItemType::Cosmetic && !item.Reference.empty());
    quantityText->SetText(currency ? TextFormatter::Cash(total.Amount()) : TextFormatter::Count(total.Amount()));
    ShowSingleIcon(*currencyIcon, total.ItemReference, currency);
    // Set anew on each Show. It is null unless a currency icon is visible, and the dialog passes
    // it on in either case.
    outputItemIconRt = currency ? &currencyIcon->Owner() : nullptr;

    expertProgressBar->Owner().SetActive(item.Type == ItemType::Expert);
    if (item.Type == ItemType::Expert) expertProgressBar->Initialize(item.Reference);
}

void PurchaseConfirmationView::ShowExtras(Data const& data) {
    // Show may run again, so the old entries go first. Otherwise they would stay and also use up
    // the limit checked below.
    extraOutputs->DestroyAllObjects();
    extraOutputs->Owner().SetActive(!data.OtherOutputItems.empty());
    for (auto const& extra : data.OtherOutputItems) {
        // Compares what is already in the row with the setting: with a limit of 3 and five extras,
        // the first three appear and the loop ends at the fourth.
        if (extraOutputs->GetObjectCount() >= SettingsStore::GetInt(Model::Settings::STORE_MAX_SHOWN_EXTRA_OUTPUT))
            break;
        extraOutputs->InstantiateOneOfMany<ItemAmountDisplay>()->Initialize(extra);
    }

    vipContainer->SetActive(data.VipBonusQuantity.has_value());
    // The text is written even while its container is hidden; the fallback of 0 avoids reading a
    // missing value.
    vipAmount->SetText(TextFormatter::LeadingPlus(TextFormatter::Cash(data.VipBonusQuantity.value_or(0))));
    // Data without a Purchase counts as no dice, which hides the container.
    int const dice = data.Purchase ? DiceOfPurchases::CountFor(*data.Purchase) : 0;
    diceContainer->SetActive(dice > 0);
    // Only exactly 1 takes the singular text. A count of 0 takes the plural, but is not seen.
    diceText->SetText(TranslationStore::Format(dice == 1 ? "dice_event.purchase_get_bonus_dice.singular"
                                                         : "dice_event.purchase_get_bonus_dice.plural",
                                               {dice}));
    ShowSpecialShopBonus(data);
    int const remaining = data.RemainingQuantity.value_or(0);
    auto const producer = ItemProducerStore::Get(data.MainOutputItem.ItemReference);
    // Shown for a limited stock or for any producer. A missing or zero remaining quantity hides it
    // for other items.
    remainingText->Owner().SetActive(remaining > 0 || producer);
    // A producer's running time wins over the stock: 168 hours are shown as 7 days, whatever
    // quantity remains.
    remainingText->SetText(
        producer ? TranslationStore::Format("purchase_confirmation.producer_days", {producer->ExpirationInHours / 24})
                 : TranslationStore::Format("purchase_confirmation.limited_quantity", {remaining}));
}

void PurchaseConfirmationView::ShowSpecialShopBonus(Data const& data) {
    // Without a Purchase there is no event to look for. A found event thus implies that Purchase
    // is set, which the range below relies on when dereferencing it.
    auto const player = data.Purchase ? PlayerSpecialShopEventStore::RunningFor(*data.Purchase) : std::nullopt;
    specialShopContainer->SetActive(player.has_value());
    if (!player) return;
    specialShopIcon->SetSprite(player->DynamicEvent()->Icon());
    auto const [least, most] = player->Bonus()->PercentRangeOf(*data.Purchase);
    specialShopText->SetText(TranslationStore::Format("purchase_confirmation_modal.bonus_percentage", {least, most}));
}

void PurchaseConfirmationView::ShowPrice(Data const& data) {
    std::string const& item = data.InputItem.ItemReference;
    int const price = data.InputItem.Amount();
    // A ready price text takes precedence over the number, whose format then does not matter.
    inputText->SetText(data.SpecificPriceString.value_or(IsCoinsOrGems(item) ? TextFormatter::Cash(price)
                                                                             : TextFormatter::Commas(price)));
    // No icon stands beside a price below 1 or one of the IAP item, so there only the text
    // remains.
    ShowSingleIcon(*inputIcon, item, price >= 1 && item != ItemStore::IAP);
}

void PurchaseConfirmationView::ShowPraise(Data const& data, Model::Item const& item) {
    rarityLabel->SetActive(data.ShowRarityLabel);
    // The label's text and colour depend on the item's rarity and are looked up only when the
    // label is wanted.
    if (data.ShowRarityLabel) {
        rarityLabel->UpdateText(ItemNameHelper::GetLocalizedRarityString(item.Rarity));
        rarityLabel->LabelText()->SetTint(rarityColors->Get(NameOf(item.Rarity)));
    }
    badges->Init(data.BadgeType);
    // At most one sticker shows: the bonus sticker wins if both flags are set, and with neither
    // set Hide removes one left by an earlier Show.
    if (data.ShowBonusSticker)
        stickers->ShowBonusSticker(data.SavingsDiscount);
    else if (data.ShowSavingsSticker)
        stickers->ShowSavingsSticker(data.SavingsDiscount);
    else
        stickers->Hide();
}
