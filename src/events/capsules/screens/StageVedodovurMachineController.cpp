/*
 * Runs a stage's capsule machine on top of the common machine controller. Initialize stores the
 * stage's name, reference and close action, starts the base controller with a puller for the
 * stage, then sets the lock and the stage's pictures and texts. Theme and art are not taken from
 * the machine's assets, as they are for an event, but from fixed values and a picture found by the
 * stage's reference. The back button and the close event both end in Close.
 */
#include "events/capsules/screens/StageVedodovurMachineController.h"

#include "app/Quizora.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "events/capsules/records/StageVedodovurMachine.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/stages/records/Stage.h"
#include "player/User.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/instantiators/SpriteLookup.h"

template <> struct Describe<View::StageVedodovurMachineController> {
    using Self = View::StageVedodovurMachineController;
    static constexpr std::string_view name = "StageVedodovurMachineController";
    static constexpr FieldList fields{
        Member<&Self::stageImages>,          Member<&Self::stageLight>,        Member<&Self::stageBackground>,
        Member<&Self::lockedOverlay>,        Member<&Self::lockedDescription>, Member<&Self::title>,
        Member<&Self::backButton>,           Member<&Self::infoButton>,        Member<&Self::stageVedodovurDescription>,
        Member<&Self::vedodovurMachineView>,
    };
};
template struct Registered<View::StageVedodovurMachineController>;

namespace View {

void StageVedodovurMachineController::Initialize(Model::Stage const& stage, Callback close) {
    // Name, reference and close action are stored before the base class is initialised, because
    // the overrides and Close read them.
    machineName = TranslationStore::Format("stage_vedodovur.title", {stage.Name()});
    stageReference = stage.Reference;
    closeAction = std::move(close);
    VedodovurMachineController::Initialize(
        VedodovurMachinePullerFactory::GetStageVedodovurMachinePullerForGameplay(stage), *vedodovurMachineView);
    backButton->SetAction([this] { Close(); });
    // Works out the lock anew for this stage, so one set for a stage shown earlier doesn't carry
    // over.
    LockUnavailableStageVedodovur(stage);
    ShowStage(stage);
    Listen(EventKeys::CloseVedodovurMachineView, [this] { Close(); });
}

void StageVedodovurMachineController::LockUnavailableStageVedodovur(Model::Stage const& stage) {
    int const unlockLevel = stage.StageVedodovurMachine()->UnlockLevel;
    // Reaching the unlock level is enough: with an unlock level of 20, a player at 19 is locked
    // out and one at 20 is not.
    PullLocked = Quizora::User->Level < unlockLevel;
    lockedOverlay->SetActive(PullLocked);
    // Set even when the machine is open; the overlay's own switch above decides about the lock
    // display.
    lockedDescription->SetText(TranslationStore::Format("stage_info.locked_section.level_display", {unlockLevel}));
}

void StageVedodovurMachineController::ShowStage(Model::Stage const& stage) {
    stageLight->SetImage(stage.Reference);
    // The background comes from this controller's dictionary, while the light looks up its own
    // image; both go by the stage's reference, so a new stage needs an entry for each.
    stageBackground->SetSprite(stageImages->Get(stage.Reference));
    title->SetText(machineName);
    stageVedodovurDescription->SetText(TranslationStore::Format("stage_vedodovur.description", {stage.Name()}));
}

void StageVedodovurMachineController::OnShown() {
    VedodovurMachineController::OnShown();
    // Marked on every showing, whether or not the machine is locked, and without waiting for a
    // pull.
    PlayerAchievementStore::MarkComplete("ftue_stage_vedodovur");
}

std::shared_ptr<IVedodovurMachineViewThemeConfig> StageVedodovurMachineController::ThemeConfig() const {
    // The same two values for every stage: the overlay behind the prizes is shown and the
    // completion reward's background is fully opaque.
    return std::make_shared<StubVedodovurMachineViewThemeConfig>(true, 1.0f);
}

// The stage's own picture stands behind the machine.
std::unique_ptr<IVedodovurAssetFetcher> StageVedodovurMachineController::AssetFetcher() const {
    // Only the machine's icon is supplied; the other themed objects keep their defaults. The
    // function holds its own copy of the stage's reference, so it stays valid if this controller
    // moves on to another stage.
    return std::make_unique<StubVedodovurAssetFetcher>(StubVedodovurAssetFetcher::Objects{
        .MachineIcon = [stage = stageReference](Utilities::PrefabInstantiator& slot) {
            slot.Instantiate<SpriteLookup>(Template::Get("capsules/MachineIcon"))->SetImage(stage);
        }});
}

// Blocks only the back button. The close event still reaches Close, and from there TryClose.
void StageVedodovurMachineController::ToggleClosing(bool on) { backButton->SetInteractable(on); }

}
