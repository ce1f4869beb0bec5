/*
 * Prepares the modal's data from granted references: those that the catalogue doesn't have are
 * dropped, and the first one left becomes the item to wear.
 */
#include "lobby/cosmetics/ShowCosmeticItemReceivedModal.h"

#include "lobby/cosmetics/EquippedItems.h"

CosmeticItemReceivedData CosmeticItemReceivedData::For(std::vector<std::string> granted) {
    std::erase_if(granted, [](auto const& reference) { return !EquippableItemStore::Contains(reference); });
    if (granted.empty()) return {};
    auto const first = EquippableItemStore::Get(granted.front());
    return {std::move(granted), [first] { Model::EquippedItems::EquipItem(first); }};
}
