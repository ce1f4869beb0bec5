// The player's slots for gift boxes. A slot stays the same object through reloads, so a dialog that holds one never
// acts on a box that has gone.
#pragma once
#include "events/giftboxes/GiftBoxCell.h"

namespace GiftBoxCellStore {

using Cell = std::shared_ptr<Model::GiftBoxCell>;

void Load(bool force = false);
void Unload();
bool Loaded();
// After a perk has come or gone that brings a slot. True when it did.
bool UpdateSlotCount();

std::vector<std::string> const& References();
int NumSlots();
// In the order in which they are shown and filled.
std::vector<Cell> All();
// None for a slot that the player does not have.
Cell Get(std::string const& reference);
bool AnyFreeCells();
int GetCount(std::string_view giftBoxReference);
// The slot whose time runs, or none.
Cell Active();
inline bool HasActiveCell() { return Active() != nullptr; }

// Puts a won box into the first empty slot; false when all are full.
bool UpdateGrantedGiftboxStatusAndAssignBoxToCell(std::string const& giftBoxReference,
                                                  std::string const& stageReference, std::string const& matchId,
                                                  Model::BetScale const* bet);

// Boxes that lost their slot when there came to be fewer. The lobby opens them, deletes them and clears this list.
std::vector<Cell>& OverflowCellsFromMigration();

}
