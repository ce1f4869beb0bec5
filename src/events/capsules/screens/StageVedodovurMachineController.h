// The capsule machine of a stage, over the stage's page.
#pragma once
#include "engine/assets/Sprites.h"
#include "events/capsules/screens/VedodovurMachineController.h"

namespace View {
class SpriteLookup;

// Unlike the event's controller it owns its buttons, texts and machine view as described fields,
// and only the stage and the close action come from outside.
class StageVedodovurMachineController : public VedodovurMachineController {
public:
    // For each stage that the page shows: the machine's entrance tells what is in it.
    void Initialize(Model::Stage const& stage, Callback close);
    // Calls the base version as well, so an override further down must do the same.
    void OnShown() override;
    // The action is handed over without being moved out, so it is still there for the next
    // closing.
    void Close() { TryClose(closeAction); }

protected:
    JButton& InfoButton() const override { return *infoButton; }
    std::string MachineOrEventName() const override { return machineName; }
    std::shared_ptr<IVedodovurMachineViewThemeConfig> ThemeConfig() const override;
    std::unique_ptr<IVedodovurAssetFetcher> AssetFetcher() const override;
    void ToggleClosing(bool on) override;

private:
    friend struct Describe<StageVedodovurMachineController>;
    // Sets the inherited PullLocked along with the overlay, so that the two agree.
    void LockUnavailableStageVedodovur(Model::Stage const& stage);
    void ShowStage(Model::Stage const& stage);

    // Background pictures, keyed by stage reference.
    std::shared_ptr<SpriteDictionary const> stageImages;
    Ref<SpriteLookup> stageLight;
    Ref<Image> stageBackground;
    Ref<SceneObject> lockedOverlay;
    Ref<Text> lockedDescription;
    Ref<Text> title;
    Ref<JButton> backButton;
    Ref<JButton> infoButton;
    Ref<Text> stageVedodovurDescription;
    Ref<VedodovurMachineView> vedodovurMachineView;

    // Formatted once in Initialize and used both for the title and as the name given to the base
    // class.
    std::string machineName;
    std::string stageReference;
    Callback closeAction;
};

}
