/*
 * Answers what the wardrobe asks about a portrait item: its slot, whether it is for sale and
 * whether the player has it. Ownership is read from the item quantities at each call, so
 * AllForSlot sorts by the present state.
 */
#include "lobby/experts/records/EquippableItem.h"

#include "core/collections/ListExtensions.h"
#include "core/texts/Utf8.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/ABTests.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/records/Item.h"
#include "services/language/records/Translation.h"

using Model::EquippableItem;

std::string EquippableItem::SlotReference(Slots slot) { return Utf8::ToLower(NameOf(slot)); }

ItemStore::Row EquippableItem::Item() const { return ItemStore::Get(Reference); }

std::string EquippableItem::SlotTranslation() const {
    switch (Slot) {
    case Slots::Hat: return TranslationStore::GetText("customizationpanel.accessory");
    case Slots::Frame: return TranslationStore::GetText("customizationpanel.frame");
    case Slots::Stamp: return TranslationStore::GetText("customizationpanel.pattern");
    default: return "";
    }
}

// A price alone is not enough: a currency must be named and the test for purchasable items must be
// active.
bool EquippableItem::IsPurchasable() const {
    return PurchaseCost > 0 && !PurchaseType.empty() && ABTests::IsActive(ABTests::PURCHASABLE_AR);
}

bool EquippableItem::IsOwned() const { return PlayerItemStore::GetQuantity(Reference) > 0; }

std::vector<EquippableItemStore::Row> EquippableItemStore::AllForSlot(EquippableItem::Slots slot) {
    auto const now = QzoSystemTime::Now();
    auto items =
        All([&](auto const& item) { return item.Slot == slot && (item.MinDisplayDate < now || item.IsOwned()); });
    // False sorts before true, hence the negations. Among unowned items for sale, level gate 3
    // comes before 8; equal items keep the store's order.
    std::ranges::stable_sort(items, {}, [](Row const& item) {
        return std::tuple(!item->IsOwned(), !item->IsPurchasable(), item->LevelGate);
    });
    return items;
}

EquippableItem::Slots EquippableItemStore::GetSlotForEquippableItem(std::string_view reference) {
    auto const item = Get(reference);
    return item ? item->Slot : EquippableItem::Slots::None;
}
