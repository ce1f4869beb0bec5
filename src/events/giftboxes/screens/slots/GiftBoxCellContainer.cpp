/*
 * Builds the row of slots and keeps their buttons in step with one another. Only one slot's state
 * is known to a cell, so the container looks over the whole row after each change and tells every
 * cell whether a box is running. A further slot, which advertises the season pass, is added while
 * the pass has one to offer. It is not kept among the cells, so toggles, colours and shines pass
 * it by.
 */
#include "events/giftboxes/screens/slots/GiftBoxCellContainer.h"

#include "events/battlepass/BattlePassPerks.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "events/giftboxes/screens/slots/LockedGiftBoxCell.h"
#include "ui/ScreenKit.h"

template <> struct Describe<View::GiftBoxCellContainer> {
    static constexpr std::string_view name = "GiftBoxCellContainer";
    static constexpr FieldList fields{
        Member<&View::GiftBoxCellContainer::cellInstantiator>,
        Member<&View::GiftBoxCellContainer::lockedSlot>,
    };
};
template struct Registered<View::GiftBoxCellContainer>;

namespace View {

// None where the season has no slot to offer, or the player has it.
static std::optional<Model::PlayerBattlePass> PassWithSlotOnSale() {
    auto const pass = Model::PlayerBattlePassStore::FirstActive();
    bool const onSale = pass && pass->PremiumPurchaseIncludesExtraBoxSlotPerk();
    // The perk being active means the player already has the slot, so there is nothing left to
    // sell.
    return onSale && !BattlePassPerks::ExtraBoxSlotPerkActive() ? pass : std::nullopt;
}

void GiftBoxCellContainer::Initialize(std::vector<std::shared_ptr<Model::GiftBoxCell>> const& cellModels,
                                      bool enableInteractivity) {
    // The references go first, so none is left to a cell that the next line destroys.
    cells.clear();
    cellInstantiator->DestroyAllObjects();
    for (auto const& model : cellModels) {
        auto const cell = cells.emplace_back(cellInstantiator->InstantiateOneOfMany<GiftBoxCell>());
        cell->Owner().SetName(model->Reference);
        cell->Initialize(model, enableInteractivity);
        // A change in one slot can alter the others: once a box starts, the locked ones have to
        // offer completePanel instead.
        cell->OnCellDisplayUpdate.Add(*this, [this] { UpdateShinesOnCells(); });
    }
    auto const pass = PassWithSlotOnSale();
    // Remembered so that IsUpToDate can compare the row as built with what is on sale now.
    showsSlotOnSale = pass.has_value();
    if (pass)
        cellInstantiator->InstantiateOneOfMany<LockedGiftBoxCell>(lockedSlot)->Initialize(*pass, enableInteractivity);
    UpdateShinesOnCells();
}

bool GiftBoxCellContainer::IsUpToDate() const { return showsSlotOnSale == PassWithSlotOnSale().has_value(); }

void GiftBoxCellContainer::ToggleGiftBoxCellButtons(bool active) {
    for (auto const& cell : cells) cell->SetShowButton(active);
    UpdateShinesOnCells();
}

void GiftBoxCellContainer::UpdateCellButtonColors(Color const& color) {
    for (auto const& cell : cells) cell->UpdateButtonColor(color);
}

// Asks for the states first and updates second, so every cell gets the same answer.
// UpdateButtonShine raises no event, so this doesn't set itself off again.
void GiftBoxCellContainer::UpdateShinesOnCells() {
    bool const oneRuns = std::ranges::any_of(
        cells, [](auto const& cell) { return cell->GetCellState() == GiftBoxCell::States::Active; });
    for (auto const& cell : cells) cell->UpdateButtonShine(oneRuns);
}

// The first match in row order. The pointer is good only until Initialize builds the row anew.
GiftBoxCell* GiftBoxCellContainer::GetRewardedGiftBoxCell() const {
    auto const rewarded = std::ranges::find_if(cells, [](auto const& cell) { return cell->JustRewarded(); });
    return rewarded == cells.end() ? nullptr : rewarded->Get();
}

}
