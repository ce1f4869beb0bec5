/*
 * Switches tracked criteria on or off according to the items the player holds. Initialize applies
 * all rows once and again after each successful purchase, and the room controller calls
 * GrantPaidConditionsPerk when an open period begins.
 */
#include "lobby/rooms/LockedStagePaidConditionsFlow.h"

#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "events/criteria/PlayerDynamicCriteriaStore.h"
#include "lobby/stages/records/LockedStage.h"
#include "player/User.h"

namespace Model {

// For a holder, a criterion in the enabling list is switched on, even if the other list names it
// too; one only in the disabling list is switched off. Without the item both return to their
// default. Criteria in neither list are left alone.
static void ApplyPaidConditions(LockedStagePaidConditions const& row, bool held) {
    auto& store = PlayerDynamicCriteriaStore::Instance();
    for (auto& record : store.All()) {
        bool const enables = std::ranges::count(row.WillEnableCriteriasReference, record.Criteria->Reference) > 0;
        bool const disables = std::ranges::count(row.WillDisableCriteriasReference, record.Criteria->Reference) > 0;
        if (!enables && !disables) continue;
        held ? record.SetEnabled(enables) : record.UseDefaultEnabled();
        store.Write(record);
    }
}

void LockedStagePaidConditionsFlow::GrantPaidConditionsPerk(User const& user) {
    for (auto const& row : LockedStagePaidConditionsStore::All())
        ApplyPaidConditions(*row, user.ItemCount(row->ApplyingItemReference) > 0);
    // One event after all rows, so listeners find them all applied. It is sent even if nothing
    // changed, but not when there are no rows.
    if (LockedStagePaidConditionsStore::Count() > 0) EventManager::Trigger(EventKeys::LockedStageUnlockStatusUpdated);
}

void LockedStagePaidConditionsFlow::Initialize() {
    GrantPaidConditionsPerk(*Quizora::User);
    Listen(EventKeys::StorePurchaseSuccess, [](auto const&) { GrantPaidConditionsPerk(*Quizora::User); });
}

}
