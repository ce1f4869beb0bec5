/*
 * Keeps the list of the player's slots, fills it from the database and finds the place for a newly
 * won box. Load works out how many slots there are, reads the stored ones, moves boxes together if
 * some have lost their slot, and copies the contents into slot objects that it reuses by
 * reference. All other functions work on that shared state, which lives in RunState, so Load has
 * to come first. The references stay in numeric order, while the cells are sorted with the filled
 * ones in front.
 */
#include "events/giftboxes/GiftBoxCellStore.h"

#include "core/collections/ListExtensions.h"
#include "data/local/Transaction.h"
#include "data/settings/SettingsStore.h"
#include "engine/frame/RunState.h"
#include "events/battlepass/BattlePassPerks.h"

namespace GiftBoxCellStore {
namespace {

struct BoxSlots {
    std::vector<std::string> references;
    std::vector<Cell> cells;
    std::vector<Cell> overflow;
    bool loaded = false;
};

BoxSlots& Slots() { return RunState<BoxSlots>(); }

std::string SlotReference(std::size_t index) { return "gift_box_cell" + NumberText(index); }
bool HoldsKnownBox(Cell const& cell) { return GiftBoxStore::Contains(cell->GiftBoxReference); }
// Relies on the references of the present slots, which Load fills before it asks this.
bool HasSlot(Cell const& cell) { return ListExtensions::Contains(References(), cell->Reference); }
Model::GiftBoxCellContent& ContentOf(Cell const& cell) { return *cell; }

int SlotCount() {
    constexpr int mostSlots = 16;
    int const perk = BattlePassPerks::ExtraBoxSlotPerkActive() ? 1 : 0;
    // The limit applies after the perk: 4 slots and the perk make 5, but 16 and the perk stay 16.
    return std::min(SettingsStore::GetInt(Model::Settings::GIFTBOX_CELL_COUNT) + perk, mostSlots);
}

Cell Named(std::vector<Cell> const& cells, std::string const& reference) {
    return ListExtensions::Find(cells, [&](Cell const& cell) { return cell->Reference == reference; });
}

// The boxes that cost the most to skip move to the front; those left without a slot are opened for free.
std::vector<Cell> MigrateToFewerCells(std::vector<Cell> const& stored) {
    // Boxes that the store does not know are dropped here. The cost needs GiftBoxStore, which Load
    // has loaded by then.
    auto const boxes = ListExtensions::OrderedBy(ListExtensions::Filter(stored, HoldsKnownBox),
                                                 [](Cell const& cell) { return -cell->CompleteCost(); });
    std::vector<Cell> moved;
    Com::Tarv::Sqlite::Transaction transaction;
    for (auto const& box : boxes) {
        // References are given out from 0 without gaps, even beyond the slots there are. With 3
        // slots and 5 boxes the last two become gift_box_cell3 and gift_box_cell4 and end up in
        // the overflow. Their rows stay stored, so the next load finds them again unless they are
        // deleted.
        Cell const copy = moved.emplace_back(std::make_shared<Model::GiftBoxCell>(SlotReference(moved.size())));
        ContentOf(copy) = ContentOf(box);
        copy->Write();
    }
    // Deletes only rows whose reference was not reused; the others have just been overwritten by a
    // copy.
    for (auto const& cell : stored)
        if (!Named(moved, cell->Reference)) cell->Delete();
    transaction.Commit();
    while (std::ssize(moved) > NumSlots()) Slots().overflow.push_back(ListExtensions::RemoveLast(moved));
    return moved;
}

}

void Load(bool force) {
    auto& slots = Slots();
    if (slots.loaded && !force) return;
    GiftBoxStore::Load();
    SettingsStore::Load();
    BattlePassEventExtraBoxSlotPerkStore::Load();
    slots.references.clear();
    for (int index = 0; index < SlotCount(); ++index) slots.references.push_back(SlotReference(index));

    // Whoever still holds a slot that is gone finds it empty.
    auto const former = std::exchange(slots.cells, {});
    // Cleared in memory only, without Write, so the rows read below are untouched.
    for (auto const& cell : former) ContentOf(cell) = {};
    for (auto const& cell : std::exchange(slots.overflow, {})) ContentOf(cell) = {};

    auto stored = PlayerData::ReadAllFromDB<Model::GiftBoxCell>();
    if (!std::ranges::all_of(stored, HasSlot)) stored = MigrateToFewerCells(stored);
    // Without a migration, rows with an unknown box are only passed over, and their slot shows as
    // empty.
    std::erase_if(stored, std::not_fn(HoldsKnownBox));

    for (auto const& reference : slots.references) {
        Cell const kept = Named(former, reference);
        // Reusing the former object keeps its listeners and lets those who hold it see the new
        // content.
        Cell const cell = slots.cells.emplace_back(kept ? kept : std::make_shared<Model::GiftBoxCell>(reference));
        if (Cell const box = Named(stored, reference)) ContentOf(cell) = ContentOf(box);
    }
    for (auto const& cell : slots.cells) cell->MendCompleteTime();
    // Comes last, when the contents are in place. Stable, so that filled slots keep their order
    // among themselves.
    std::ranges::stable_partition(slots.cells, &Model::GiftBoxCell::HasBox);
    slots.loaded = true;
}

bool UpdateSlotCount() {
    if (SlotCount() == NumSlots()) return false;
    Load(true);
    return true;
}

// The cells are kept, so the next Load can reuse the same objects.
void Unload() { Slots().loaded = false; }
bool Loaded() { return Slots().loaded; }
std::vector<std::string> const& References() { return Slots().references; }
int NumSlots() { return static_cast<int>(References().size()); }
std::vector<Cell> All() { return Slots().cells; }
Cell Get(std::string const& reference) { return Named(Slots().cells, reference); }
bool AnyFreeCells() { return std::ranges::any_of(Slots().cells, &Model::GiftBoxCell::IsEmpty); }

int GetCount(std::string_view giftBoxReference) {
    return static_cast<int>(std::ranges::count(Slots().cells, giftBoxReference, &Model::GiftBoxCell::GiftBoxReference));
}

Cell Active() {
    return ListExtensions::Find(Slots().cells, [](Cell const& cell) {
        // A started box whose time is up counts as Ready, so it no longer blocks the start of
        // another.
        return cell->GetBoxCellState() == Model::GiftBoxCell::GiftBoxCellStates::Active;
    });
}

bool UpdateGrantedGiftboxStatusAndAssignBoxToCell(std::string const& giftBoxReference,
                                                  std::string const& stageReference, std::string const& matchId,
                                                  Model::BetScale const* bet) {
    // Cleared even when no slot is free, so the mark never stays on the box of an earlier match.
    for (auto const& cell : Slots().cells) cell->JustRewarded = false;
    Cell const free = ListExtensions::Find(Slots().cells, [](Cell const& cell) { return cell->IsEmpty(); });
    if (!free || giftBoxReference.empty()) return false;
    // Set before SetGiftBox, which raises OnCellStatusChanged; listeners see the mark already.
    free->JustRewarded = true;
    free->SetGiftBox(giftBoxReference, stageReference, matchId, bet);
    return true;
}

std::vector<Cell>& OverflowCellsFromMigration() { return Slots().overflow; }

}
