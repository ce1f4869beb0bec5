// The part of the lobby that looks after the season pass.
#include "lobby/screens/LobbyController.h"

#include "events/battlepass/BattlePassScheduler.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "ui/ScreenKit.h"

// A perk may have come or gone with the pass, and a slot with it.
void LobbyController::UpdateBattlePassEvents() {
    BattlePassScheduler::Schedule();
    GiftBoxCellStore::UpdateSlotCount();
    for (auto const& cell : GiftBoxCellStore::All()) cell->ApplyBattlePassPerkTimeDiscount();
}
