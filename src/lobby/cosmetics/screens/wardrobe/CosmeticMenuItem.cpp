/*
 * Shows one wardrobe card and decides what a tap on it does. Initialize takes the item and draws
 * what stays the same, then Refresh sorts the card into owned or unowned and can be called again
 * when that changes. Each state installs its own button action: equip, start a purchase, or show a
 * tooltip with the name. Equipping and buying are handed on through EquippedItems and an event,
 * and the card's check mark follows when ToggleSelectedState is called from outside.
 */
#include "lobby/cosmetics/screens/wardrobe/CosmeticMenuItem.h"

#include "app/Quizora.h"
#include "core/flow/keys/LobbyKeys.h"
#include "lobby/cosmetics/EquippedItems.h"
#include "player/User.h"
#include "rewards/ItemNames.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/colours/TintGroup.h"
#include "ui/instantiators/PrefabInstantiator.h"
#include "ui/tooltips/Tooltip.h"

template <> struct Describe<CosmeticMenuItem> {
    using Self = CosmeticMenuItem;
    static constexpr std::string_view name = "CosmeticMenuItem";
    static constexpr FieldList fields{
        Member<&Self::currencyIcons>,
        Field{"item", &Self::itemInstantiator},
        Field{"tooltip", &Self::tooltipItemInstantiator},
        Member<&Self::tintGroup>,
        Member<&Self::costIcon>,
        Member<&Self::button>,
        Member<&Self::nameText>,
        Field{"cost", &Self::costText},
        Field{"level", &Self::levelGateText},
        Member<&Self::checkMark>,
        Field{"locked", &Self::lockedImage},
        Field{"levelGate", &Self::levelGateButtonImage},
        Field{"purchase", &Self::purchaseButtonImage},
        Field{"empty", &Self::emptyItem},
        Member<&Self::newBanner>,
    };
};
template struct Registered<CosmeticMenuItem>;

// What is new stands in the first row.
static constexpr std::size_t placeOfNewItems = 2;

// The row is stored first, because ItemReference and all that follows read from it. Refresh comes
// last for the same reason.
void CosmeticMenuItem::Initialize(EquippableItemStore::Row item, std::string const& equippedReference) {
    cosmeticItem = std::move(item);
    bool const blank = ItemReference().empty();
    emptyItem->SetActive(blank);
    nameText->SetText(blank ? TranslationStore::GetText("cosmeticitem.default")
                            : ItemNameHelper::GetItemName(*cosmeticItem->Item()));
    // The card for wearing nothing gets no icon, so IsItemReady stays false for it.
    if (!blank) ItemIconHelper::Instance().SetIcon(*itemInstantiator, ItemIconDescriptor(ItemReference()));
    levelGateText->SetText(TranslationStore::Format("level_abbr", {cosmeticItem->LevelGate}));
    Refresh(equippedReference);
}

bool CosmeticMenuItem::IsItemReady() const { return itemInstantiator->InstantiatedObject() != nullptr; }

void CosmeticMenuItem::Refresh(std::string const& equippedReference) {
    ToggleSelectedState(equippedReference);
    // The two methods below only switch on what they need, so signs left from an earlier state
    // must go first.
    for (auto const& sign : {lockedImage, levelGateButtonImage, purchaseButtonImage, newBanner}) sign->SetActive(false);
    // Wearing nothing counts as owned, which lets a tap on that card take the item off.
    ItemReference().empty() || cosmeticItem->IsOwned() ? ShowAsOwned() : ShowAsUnowned();
}

void CosmeticMenuItem::ShowAsOwned() {
    button->SetAction([this] { OnClickForItem(); });
    tintGroup->UnTint();
    if (!Model::EquippedItems::IsItemNew(ItemReference())) return;
    newBanner->SetActive(true);
    // Indices start at 0, so a card at 7 moves to 2, the third place, and one at 1 stays. This
    // changes the order on screen, not the order in the panel's list.
    Owner().SetSiblingIndex(std::min(placeOfNewItems, Owner().SiblingIndex()));
}

void CosmeticMenuItem::ShowAsUnowned() {
    tintGroup->Tint();
    lockedImage->SetActive(true);
    // The tooltip is the default action. It stays for items that can't be bought and for those
    // whose level isn't reached.
    button->SetAction([this] { OnClickForUnownedItem(); });
    if (!cosmeticItem->IsPurchasable()) return;

    costIcon->SetSprite(currencyIcons->Get(cosmeticItem->PurchaseType));
    costText->SetText(std::to_string(cosmeticItem->PurchaseCost));
    // Reaching the level is enough: with a gate of 5, a player at level 4 sees the gate and one at
    // level 5 sees the purchase sign.
    bool const tooEarly = Quizora::User->Level < cosmeticItem->LevelGate;
    levelGateButtonImage->SetActive(tooEarly);
    purchaseButtonImage->SetActive(!tooEarly);
    if (!tooEarly) button->SetAction([this] { OnClickForPurchasableItem(); });
}

// The name is visible only on the card that is worn.
void CosmeticMenuItem::ToggleSelectedState(std::string const& equippedReference) {
    bool const worn = equippedReference == ItemReference();
    checkMark->SetActive(worn);
    nameText->Owner().SetActive(worn);
}

void CosmeticMenuItem::OnClickForItem() {
    // The visible banner serves as the mark of newness, so the item is recorded as seen and the
    // event sent only on the first tap.
    if (newBanner->ActiveSelf()) {
        DisableNewState();
        Model::EquippedItems::RecordNewItemSeen(ItemReference());
        EventManager::Trigger(EventKeys::NewItemEquiped);
    }
    Model::EquippedItems::EquipItem(cosmeticItem);
}

void CosmeticMenuItem::OnClickForUnownedItem() {
    auto& tooltip = *tooltipItemInstantiator->Instantiate<Tooltip>();
    tooltip.SetText(ItemNameHelper::GetItemName(*cosmeticItem->Item()));
    tooltip.Show();
}

void CosmeticMenuItem::OnClickForPurchasableItem() {
    // Nothing on the card changes here; it looks owned only after a later Refresh.
    EventManager::Trigger(EventKeys::CosmeticItemBeginPurchaseFlow, cosmeticItem);
}
