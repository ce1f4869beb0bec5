/*
 * Keeps two stored collections in the run state: the item worn in each slot, and the list of items
 * not yet seen. Load must come first, since readers and writers reach both through LoadedWardrobe,
 * which throws otherwise. Grants reach the list through CosmeticGrantRule, and seeing an item or a
 * slot takes them off again. Wearing an item and receiving one also trigger events.
 */
#include "lobby/cosmetics/EquippedItems.h"

#include "core/collections/ListExtensions.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "data/local/PagedCollections.h"
#include "engine/frame/RunState.h"
#include "player/GrantRules.h"

namespace Model::EquippedItems {
namespace {

struct Wardrobe {
    PlayerDataPage equippedItemsBySlot;
    std::optional<PlayerDataStringCollection> newItems;
};

Wardrobe& LoadedWardrobe() {
    if (!Loaded()) throw InvalidOperation("EquippedItems: Tried to access the equipped items before they were loaded");
    return RunState<Wardrobe>();
}

PlayerDataStringCollection& NewItems() { return *LoadedWardrobe().newItems; }

}

void Load(bool force) {
    if (Loaded() && !force) return;
    auto& wardrobe = RunState<Wardrobe>();
    wardrobe.equippedItemsBySlot = PlayerDataDictionary<std::string>::ReadOrCreate("equipped_items");
    // Filled last, because Loaded looks at this member alone.
    wardrobe.newItems.emplace("new_equippable_items");
}

void Unload() { RunState<Wardrobe>() = {}; }
bool Loaded() { return RunState<Wardrobe>().newItems.has_value(); }

void EquipItem(EquippableItemStore::Row const& item) {
    EquipItem(item->Slot, item->Reference);
    EventManager::Trigger(EventKeys::ItemEquipped, item);
}

void UnEquipSlot(Slots slot) {
    // A blank item with only its slot set takes the usual way, so listeners of ItemEquipped hear
    // of the removal too.
    auto const nothing = std::make_shared<EquippableItem>();
    nothing->Slot = slot;
    EquipItem(nothing);
}

void EquipItem(Slots slot, std::string const& itemReference) {
    auto& equipped = *LoadedWardrobe().equippedItemsBySlot;
    equipped.Set(EquippableItem::SlotReference(slot), itemReference);
    equipped.Write();
}

std::string GetEquippedItemRef(Slots slot) {
    auto const* worn = LoadedWardrobe().equippedItemsBySlot->TryGetValue(EquippableItem::SlotReference(slot));
    return worn ? *worn : "";
}

void RecordNewItem(std::string const& itemReference) {
    // The list takes an item once, but the event goes out for a repeated grant as well.
    if (!IsItemNew(itemReference)) NewItems().Add(itemReference);
    EventManager::Trigger(EventKeys::NewEquippapleItemRecieved, itemReference);
}

void RecordNewItemSeen(std::string const& itemReference) { NewItems().Remove(itemReference); }

void RecordNewItemSeen(Slots slot) {
    // Walks a list made beforehand, so taking items out of the collection doesn't disturb the
    // loop.
    for (auto const& item : NewEquippableItems())
        if (item->Slot == slot) RecordNewItemSeen(item->Reference);
}

bool IsItemNew(std::string const& itemReference) {
    return !itemReference.empty() && NewItems().Contains(itemReference);
}

std::vector<EquippableItemStore::Row> NewEquippableItems() {
    return ListExtensions::WithoutNullElements(ListExtensions::Map(NewItems().AsList(), EquippableItemStore::Get));
}

int GetNewItemCount() { return static_cast<int>(NewEquippableItems().size()); }

int GetNewItemCountForSlot(Slots slot) {
    return ListExtensions::CountWhere(NewEquippableItems(), [&](auto const& item) { return item->Slot == slot; });
}

GrantRule CosmeticGrantRule() {
    GrantRule rule;
    rule.Accompany = [](User&, ItemGrant const& grant) -> Callback {
        // The reference is copied into the callback, which so doesn't depend on the grant staying
        // alive.
        return [reference = grant.Reference] { RecordNewItem(reference); };
    };
    return rule;
}

}
