/*
 * Builds the analytics events of limited-time rooms: their opening, entry, dialog, button clicks
 * and collected points. The opening is described from the stage's reference data, not from the
 * player's progress, and names the stage itself, while the other events name its locked room.
 */
#include "lobby/rooms/LockedStageReports.h"

#include "events/records/DynamicCriteria.h"
#include "lobby/stages/records/LockedStage.h"
#include "services/analytics/QuizoraLogger.h"
#include "services/analytics/events/StandardEvents.h"

namespace QuizoraLogger {

void LockedStageUnlocked(Model::LockedStage const& stage) {
    using enum Model::DynamicCriteria::FulfillmentType;
    auto const conditions = stage.Conditions();
    std::string openers;
    // Joins the references with a bar between them: a and b become a|b, and an empty list gives an
    // empty type.
    for (auto const& reference : conditions->UnlocksWhenAnyReference)
        openers += (openers.empty() ? "" : "|") + reference;

    // Duration and amount stay at -1 when no closing criterion sets them, which tells a missing
    // limit from a limit of 0.
    auto data = EventData().SetSource(stage.Reference).SetType(openers).SetDuration(-1).SetAmount(-1);
    for (auto const& reference : conditions->LocksWhenAnyReference) {
        auto const criterion = DynamicCriteriaStore::Get(reference);
        if (!criterion) continue;
        // A time limit of 3600 and one of 10 matches give duration 3600 and amount 10. If several
        // criteria set the same value, the last one in the list is reported.
        if (criterion->Type == TimeSinceStartedSeconds) data.SetDuration(criterion->Requirement);
        if (criterion->Type == FinishGame || criterion->Type == FinishGameHUS) data.SetAmount(criterion->Requirement);
    }
    Send("application", "conditional_unlock_room", data);
}

void LockedStageRoomEnter(Model::LockedStage const& stage, std::string const& location) {
    UIEvent("conditional_unlock_room_enter", EventData().SetSource(stage.LockedRoomReference).SetLocation(location));
}

void LockedStageAppear(Model::LockedStage const& stage) {
    UIEvent("conditional_unlock_room_modal_appear", EventData().SetSource(stage.LockedRoomReference));
}

void LockedStageRoomButtonClicked(Model::LockedStage const& stage, std::string const& status) {
    UIEvent("conditional_unlock_room_modal_button_click",
            EventData().SetSource(stage.LockedRoomReference).SetStatus(status));
}

// The transaction takes the points added before the amount held earlier, the reverse of the
// parameters here. Both are ints, so the compiler would not notice a mix-up.
void LockedStageAddPoints(Model::LockedStage const& stage, int amountBefore, int pointsAdded,
                          std::string const& matchId) {
    Send(Com::Tarv::Ondex::ItemTransaction("conditional_unlock_room_add_pts",
                                           stage.LockedStageRewards()->CollectionPointReference, pointsAdded,
                                           amountBefore, stage.LockedRoomReference),
         EventData().SetMatchId(matchId));
}

}
