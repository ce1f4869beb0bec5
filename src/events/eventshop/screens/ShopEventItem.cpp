/*
 * Fills one place on the shelves from a ShopItem and ties its button to the start of a purchase.
 * Initialize sorts the item into locked, sold out or for sale and sets each decoration on or off
 * from that, so it can run again over whatever the last call left. ShowReward rebuilds the icon
 * only when the reward is a different item.
 */
#include "events/eventshop/screens/ShopEventItem.h"

#include "core/flow/keys/ShopKeys.h"
#include "events/eventshop/ShopEventHelper.h"
#include "lobby/stages/records/Stage.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/colours/TintGroup.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<View::ShopEventItem> {
    using Self = View::ShopEventItem;
    static constexpr std::string_view name = "ShopEventItem";
    static constexpr FieldList fields{
        Member<&Self::outputItemIconInstantiator>,
        Member<&Self::actionButton>,
        Member<&Self::inputCollectionPointIcon>,
        Member<&Self::quantityOfOutputText>,
        Member<&Self::quantityOfInputText>,
        Member<&Self::stockOfOutputText>,
        Member<&Self::stockOfOutputContainer>,
        Member<&Self::levelLockText>,
        Member<&Self::soldOutTintGreyItems>,
        Member<&Self::soldOutDecorations>,
        Member<&Self::levelLockedDecorations>,
        Member<&Self::quantityAndCostItems>,
        Member<&Self::spotlight>,
    };
};
template struct Registered<View::ShopEventItem>;

static void SetAllActive(std::vector<Ref<SceneObject>> const& objects, bool on) {
    for (auto const& object : objects) object->SetActive(on);
}

void View::ShopEventItem::Initialize(ShopItem const& item) {
    auto const lockedUntil = item.LockedUntil();
    bool const locked = lockedUntil != nullptr;
    // The lock goes first: an item that is both locked and sold out shows only the lock, never
    // both decorations.
    bool const soldOut = !locked && item.Stock.SoldOut();
    bool const forSale = !locked && !soldOut;

    // The grey comes off before ShowReward, which may swap the icon and reinitialize the groups,
    // and goes on afterwards so that a new icon is greyed as well.
    for (auto const& group : soldOutTintGreyItems) group->UnTint();
    ShowReward(item);
    if (!forSale)
        for (auto const& group : soldOutTintGreyItems) group->Tint();
    SetAllActive(levelLockedDecorations, locked);
    SetAllActive(soldOutDecorations, soldOut);
    // What is sold out keeps its price and quantity in view; only the lock hides them.
    SetAllActive(quantityAndCostItems, !locked);
    spotlight->SetActive(forSale);
    stockOfOutputContainer->SetActive(forSale && !item.Stock.IsInfinite);
    stockOfOutputText->SetText(TextFormatter::Commas(item.Stock.RemainingStock()));
    if (locked)
        levelLockText->SetText(
            TranslationStore::Format("stage_info.locked_section.level_display", {lockedUntil->UnlockLevel}));

    inputCollectionPointIcon->SetSprite(item.AssociatedEvent->CollectionPointIcon());
    quantityOfInputText->SetText(TextFormatter::Cash(item.Cost));
    actionButton->SetInteractable(forSale);
    // The action carries this very item, with its price and stock, so it has to be set again
    // whenever the item is refreshed.
    actionButton->SetAction(EventManager::Action(EventKeys::ShopEventBeginPurchaseFlow, item));
}

void View::ShopEventItem::ShowReward(ShopItem const& item) {
    auto const& reward = item.Reward;
    quantityOfOutputText->SetText(reward.IsCurrency() ? TextFormatter::Cash(reward.Amount())
                                                      : TextFormatter::Count(reward.Amount()));
    // The exchange remembers the new reference and hands back the old one. If they are equal, only
    // the amount above needed to change.
    if (std::exchange(shownReward, reward.ItemReference) == reward.ItemReference) return;
    ItemIconHelper::Instance().SetIcon(*outputItemIconInstantiator, ItemIconDescriptor(reward, false));
    for (auto const& group : soldOutTintGreyItems) group->ReinitializeComponents();
}
