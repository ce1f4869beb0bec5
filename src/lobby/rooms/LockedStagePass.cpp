/*
 * Opens the rooms whose pass was bought, as part of storing the purchase, and leaves the
 * announcement until after the commit.
 */
#include "lobby/rooms/LockedStagePass.h"

#include "lobby/rooms/PlayerLockedStageStore.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/records/Purchase.h"

void Model::LockedStagePass::OnPurchase(PurchaseGrant& grant) {
    auto& store = PlayerLockedStageStore::Instance();
    for (auto const& room : LockedStageStore::All()) {
        auto const pass = room->PremiumPurchase();
        // Skips rooms without a pass, with another pass, or without a record for this player. The
        // loop goes on after a match, as several rooms may share one pass.
        if (!pass || pass->Reference != grant.Purchase.Reference || !store.HasPlayerLockedStage(*room)) continue;
        auto controller = store.GetPlayerLockedStage(*room);
        controller.OpenWithPass();
        store.Write(controller);
        // The controller is captured by copy, because the local one is gone by the time the
        // callback runs.
        grant.AfterCommit.push_back([controller] { controller.AnnounceOpening(); });
    }
}
