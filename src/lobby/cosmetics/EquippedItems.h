// What the player wears in each slot, and which hats, frames and stamps are still new in the wardrobe.
#pragma once
#include "lobby/experts/records/EquippableItem.h"

namespace Model {
struct GrantRule;
}

namespace Model::EquippedItems {

using Slots = EquippableItem::Slots;

void Load(bool force = false);
void Unload();
bool Loaded();

// Every portrait of the player follows at once.
void EquipItem(EquippableItemStore::Row const& item);
void UnEquipSlot(Slots slot);
// Only stored; nobody hears of it.
void EquipItem(Slots slot, std::string const& itemReference);
// Empty when nothing is worn there.
std::string GetEquippedItemRef(Slots slot);

void RecordNewItem(std::string const& itemReference);
void RecordNewItemSeen(std::string const& itemReference);
void RecordNewItemSeen(Slots slot);
bool IsItemNew(std::string const& itemReference);
// Without those that the catalogue has lost.
std::vector<EquippableItemStore::Row> NewEquippableItems();
int GetNewItemCount();
int GetNewItemCountForSlot(Slots slot);

// Whatever is granted is new.
GrantRule CosmeticGrantRule();

}
