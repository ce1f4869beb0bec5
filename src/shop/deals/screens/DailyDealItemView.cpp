/*
 * Fills one tile of the daily deals and reacts to clicks on it. Initialize chooses between the
 * locked and the unlocked panel; with a deal it works out the item to show, draws it and starts
 * listening. Later events only refresh the sold-out state or the label, both read from the
 * player's current data. A click buys nothing by itself: it passes a purchase request on to the
 * box preview or to the confirmation dialog. The item found during setup decides the label and the
 * way a click goes.
 */
#include "shop/deals/screens/DailyDealItemView.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "core/texts/Utf8.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/records/GiftBox.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "lobby/experts/screens/cards/ExpertProgressBar.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/stages/records/Stage.h"
#include "player/User.h"
#include "rewards/ItemNames.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "shop/PurchaseReports.h"
#include "shop/deals/PlayerHighlightedPurchaseStore.h"
#include "shop/store/PurchaseConfirmationModalData.h"
#include "shop/store/screens/PurchasePrice.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/buttons/LabelBadge.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<View::DailyDealItemView> {
    using Self = View::DailyDealItemView;
    static constexpr std::string_view name = "DailyDealItemView";
    static constexpr FieldList fields{
        Member<&Self::sheets>,
        Member<&Self::colours>,
        Member<&Self::unlockedPanel>,
        Member<&Self::soldOutPanel>,
        Member<&Self::lockedPanel>,
        Member<&Self::lockedContent>,
        Member<&Self::lockedMessage>,
        Member<&Self::button>,
        Member<&Self::background>,
        Member<&Self::flashlight>,
        Member<&Self::outputIcon>,
        Member<&Self::cardLabelBadge>,
        Member<&Self::expertProgressBar>,
        Member<&Self::outputItemName>,
        Member<&Self::outputItemNameSoldOut>,
        Member<&Self::outputAmountText>,
        Member<&Self::costText>,
    };
};
template struct Registered<View::DailyDealItemView>;

using ItemTypes = Model::Item::Types;

void View::DailyDealItemView::Initialize(HighlightedPurchaseStore::Row shown,
                                         HighlightedPurchaseSlotStore::Row const& slot, int index) {
    deal = std::move(shown);
    slotIndex = index;
    unlockedPanel->SetActive(deal != nullptr);
    lockedPanel->SetActive(!deal);
    // A tile without a deal ends here, with no action and no listeners, since what follows reads
    // the deal.
    if (!deal) return InitializeLockedState(slot);
    Owner().SetName(deal->Reference);
    InitializePurchase();
    ShowState();
    button->SetAction([this] { OnStoreButtonClick(); });
    // The event's content is ignored: each tile with a deal looks up its own flag again, whichever
    // purchase went through.
    Listen(EventKeys::StorePurchaseSuccess, [this](auto const&) { ShowState(); });
    // The amount owned and the expert's progress can change while the tile is on screen, so the
    // label is refreshed without drawing the rest again.
    Listen(EventKeys::InventoryChanged, [this](auto const&) { UpdateLabel(); });
    Listen(EventKeys::ExpertDataUpdated, [this] { UpdateLabel(); });
}

// The message shows only while the level is too low. With an unlock level of 10 it appears at
// level 7 and is gone at level 10, where the place is open but has no deal. Without a place the
// content is hidden and the text left alone.
void View::DailyDealItemView::InitializeLockedState(HighlightedPurchaseSlotStore::Row const& slot) {
    lockedContent->SetActive(slot && Quizora::User->Level < slot->UnlockLevel);
    if (slot) lockedMessage->SetText(TranslationStore::Format("daily_deals.unlock", {slot->UnlockLevel}));
}

// Needs a deal whose purchase exists, because the purchase is read without a test.
void View::DailyDealItemView::InitializePurchase() {
    auto const purchase = deal->PurchaseModel();
    // Only the first thing the purchase gives is shown. The result is kept in output, because the
    // label and the click need it later.
    output = Model::CosmeticItemSources::GrantedItemFromSource(ListExtensions::First(purchase->GetFinalOutput()),
                                                               purchase->Reference);
    auto const item = ItemStore::Get(output.ItemReference);
    // The rest reads the item's type, rarity and name, so it cannot go on without the item.
    if (!item) return;
    bool const currency = item->Type == ItemTypes::Currency;
    // One key picks the background sprite and both tints. A currency has a look of its own under
    // its reference, while other items share the look of their rarity, whose name is put in lower
    // case to match the keys.
    std::string const look = currency ? item->Reference : Utf8::ToLower(NameOf(item->Rarity));
    background->SetSprite(sheets->Get(look));
    flashlight->SetTint(colours->Get(look));
    cardLabelBadge->LabelBackground()->SetTint(colours->Get(look));

    std::string const name = ItemNameHelper::GetItemName(*item);
    outputItemName->SetText(name);
    // The name is set on both texts now, so ShowState only has to switch the panel when the deal
    // sells out.
    outputItemNameSoldOut->SetText(name);
    outputAmountText->SetText(currency ? TextFormatter::Cash(output.Amount) : TextFormatter::Count(output.Amount));
    ItemIconHelper::Instance().SetIcon(*outputIcon, ItemIconDescriptor(output));
    costText->ShowCost(purchase);
    UpdateLabel();
}

// Asks the store each time instead of keeping a flag, so the tile follows a purchase once the set
// has been written. A sold-out tile stays visible but cannot be pressed.
void View::DailyDealItemView::ShowState() {
    bool const soldOut =
        Model::PlayerHighlightedPurchaseStore::LastRecordedCurrentlyHighlightedPurchases().IsPurchased(*deal);
    soldOutPanel->SetActive(soldOut);
    button->SetInteractable(!soldOut);
}

// What the player has of it, or where a box comes from.
void View::DailyDealItemView::UpdateLabel() {
    auto const type = ItemStore::TypeOf(output.ItemReference);
    // The bar is switched off for other types and is set up again at each update, which is how new
    // progress reaches it.
    expertProgressBar->Owner().SetActive(type == ItemTypes::Expert);
    if (type == ItemTypes::Expert) expertProgressBar->Initialize(output.ItemReference);

    // The badge serves two types: a power-up shows how many the player owns, a box shows a stage
    // name. It is hidden for the rest.
    cardLabelBadge->SetActive(type == ItemTypes::PowerUp || type == ItemTypes::GiftBox);
    if (type == ItemTypes::PowerUp)
        cardLabelBadge->UpdateText(TranslationStore::GetText("daily_deals.owned") + " " +
                                   TextFormatter::Commas(Quizora::User->ItemCount(output.ItemReference)));
    // There may be no stage for the level, and then the badge's text is not touched.
    if (auto const stage = StageUnlockHelper::GetMaxUnlockedStageByLevel(Quizora::User->Level);
        stage && type == ItemTypes::GiftBox)
        cardLabelBadge->UpdateText(stage->Name());
}

void View::DailyDealItemView::OnStoreButtonClick() const {
    // Built before the types part, so that both ways carry the same purchase, location and place
    // in the list.
    StorePurchaseData const request{
        .Purchase = deal->PurchaseModel(), .LoggingLocation = "store", .HighlightedPurchaseIndex = slotIndex};
    auto const type = ItemStore::TypeOf(output.ItemReference);
    // A box is previewed first. The request travels in a shared pointer because the local one ends
    // with this function. Returning here also skips the click report and the confirmation dialog
    // below.
    if (type == ItemTypes::GiftBox)
        return EventManager::Trigger(EventKeys::MysteryBoxPreview,
                                     {GiftBoxStore::Get(output.ItemReference), BoxSource::DailyDeal, "store",
                                      std::make_shared<StorePurchaseData const>(request)});

    QuizoraLogger::StoreProductClick(*request.Purchase, "store");
    auto builder = PurchaseConfirmationModalData::Builder::BuilderForStoreContext(request.Purchase, false);
    builder.SetPurchaseButtonActionForStoreContext(request).ShowStoreTopper();
    // The rarity label is added for these three types only; currencies, for example, go without
    // it.
    if (type == ItemTypes::PowerUp || type == ItemTypes::Expert || type == ItemTypes::RandomCard)
        builder.ShowRarityLabel();
    EventManager::Trigger(EventKeys::ShowPurchaseConfirmationModal, builder.Build());
}
