// The row of the player's slots for gift boxes, in the lobby and on the results.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "events/giftboxes/screens/slots/GiftBoxCell.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

namespace View {

class GiftBoxCellContainer : public EventListeningBehaviour {
public:
    // Builds the row anew.
    void Initialize(std::vector<std::shared_ptr<Model::GiftBoxCell>> const& cellModels, bool enableInteractivity);
    // False once the season has begun or ended whose pass brings another slot.
    bool IsUpToDate() const;
    void ToggleGiftBoxCellButtons(bool active);
    void UpdateCellButtonColors(Color const& color);
    void UpdateShinesOnCells();

    // The slot that took the box of the last match, or none.
    GiftBoxCell* GetRewardedGiftBoxCell() const;

private:
    friend struct Describe<GiftBoxCellContainer>;

    Ref<Utilities::MultiPrefabInstantiator> cellInstantiator;
    std::shared_ptr<Template const> lockedSlot; // what the premium season pass would add
    std::vector<Ref<GiftBoxCell>> cells;
    bool showsSlotOnSale = false;
};

}
