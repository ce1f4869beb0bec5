/*
 * Shows the button of one room while that room is open. Initialize sets the icon and the tap,
 * draws the state once and draws it again at each status event. The countdown of the forecast
 * controller hides the button at its end.
 */
#include "lobby/rooms/screens/LockedStageButtonController.h"

#include "core/flow/keys/LobbyKeys.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/rooms/screens/LockedStageLockForecastController.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<View::LockedStageButtonController> {
    using Self = View::LockedStageButtonController;
    static constexpr std::string_view name = "LockedStageButtonController";
    static constexpr FieldList fields{Member<&Self::lockedStageIconLookup>, Member<&Self::button>,
                                      Member<&Self::forecastController>};
};
template struct Registered<View::LockedStageButtonController>;

namespace View {

// The room must already have a record in the store, because the drawing below fetches its
// controller without asking whether there is one.
void LockedStageButtonController::Initialize(LockedStageStore::Row room, Callback onTap) {
    lockedStage = std::move(room);
    button->SetIcon(lockedStageIconLookup->Get(lockedStage->LockedRoomReference));
    button->SetAction(std::move(onTap));
    RenewUnlockVisuals();
    Listen(EventKeys::LockedStageUnlockStatusUpdated, [this] { RenewUnlockVisuals(); });
}

void LockedStageButtonController::HideButton() { Owner().SetActive(false); }

void LockedStageButtonController::RenewUnlockVisuals() {
    auto const room = Model::PlayerLockedStageStore::Instance().GetPlayerLockedStage(*lockedStage);
    // A room that is not open leaves the button as it stands; hiding is left to HideButton.
    if (!room.IsUnlocked()) return;
    Owner().SetActive(true);
    forecastController->UpdateLockForecast(room, [this] { HideButton(); });
}

}
