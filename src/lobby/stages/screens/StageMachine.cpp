/*
 * Decides whether the stage in view offers its machine, puts the entrance into one of three
 * states, and opens and closes the machine's screen. StageView calls Initialize at a change of
 * focus, and the controller's callback runs it again with the stage kept here. Whether the screen
 * is open is recorded nowhere but in the active flag of the controller's object.
 */
#include "lobby/stages/screens/StageMachine.h"

#include "app/Quizora.h"
#include "data/settings/ABTests.h"
#include "events/capsules/records/StageVedodovurMachine.h"
#include "events/capsules/screens/StageVedodovurEntranceView.h"
#include "events/capsules/screens/StageVedodovurMachineController.h"
#include "lobby/stages/records/Stage.h"
#include "player/User.h"
#include "services/analytics/QuizoraLogger.h"
#include "ui/ScreenKit.h"

template <> struct Describe<StageMachine> {
    static constexpr std::string_view name = "StageMachine";
    static constexpr FieldList fields{Member<&StageMachine::carousel>, Member<&StageMachine::entranceView>,
                                      Member<&StageMachine::machineController>};
};
template struct Registered<StageMachine>;

void StageMachine::Awake() { entranceView->Owner().SetParent(carousel.Get()); }

void StageMachine::Initialize(std::shared_ptr<Model::Stage const> const& shown) {
    stage = shown;
    View::StageVedodovurEntranceController entrance(*entranceView);
    auto const row = stage->StageVedodovurMachine();
    // Past this line the row is set, which the level test below relies on.
    if (ABTests::IsInactive(ABTests::STAGE_VEDODOVURS) || !stage->IsCampaignStage || !row) return entrance.Hide();

    machineController->Initialize(*stage, [this] {
        Hide();
        Initialize(stage);
    });
    // Taken after the controller has been given this stage; earlier it could still describe the
    // last one.
    auto const& inside = machineController->DisplayedViewData();
    Callback const open = [this] { Open(); };
    if (Quizora::User->Level < row->UnlockLevel)
        entrance.ShowLocked(*stage, open);
    else if (inside.AllPulled())
        entrance.ShowCompleted(*stage, open);
    else
        entrance.ShowInProgress(*stage, inside, open);
}

void StageMachine::Open() {
    machineController->Owner().SetActive(true);
    machineController->OnShown();
    QuizoraLogger::UIEvent("stage_vedodovur_click");
}

bool StageMachine::IsOpen() const { return machineController->Owner().ActiveSelf(); }

void StageMachine::Hide() {
    // StageView calls this without asking first, so a machine that is closed must not be sent an
    // OnHidden.
    if (!IsOpen()) return;
    machineController->OnHidden();
    machineController->Owner().SetActive(false);
}
