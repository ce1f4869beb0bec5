// Shows the tutorial's active step: somebody speaks, and what he speaks of is lit. A tap anywhere, or on what is lit,
// ends the step; the next one plays in the same popup. A step that leaves nothing to tap is given up, so that the
// player is never locked in.
#pragma once
#include "engine/frame/Waiting.h"
#include "lobby/tutorial/screens/Spotlight.h"
#include "ui/dialogs/GenericModal.h"

class BaseModals;
class LayoutElement;
class TweenAnimator;
namespace Model {
struct FTUE;
}
namespace Utilities {
class PrefabInstantiator;
}

class FTUEModal : public GenericModal {
public:
    using Step = std::shared_ptr<Model::FTUE const>;

    // Opens the scene's popup for the step, or aborts a step that can't be shown.
    static void ShowFTUEModal(BaseModals& modals, Step const& step);

    void Initialize(Step const& step);
    // The step waits for a tap on something that is not there.
    bool ShouldAbort() const;
    // False for a step that waits for a button.
    bool ProgressByBackButton();
    void ResetPanelSize();

    bool HideWhenOtherModalShowsOnTop() const override { return false; }
    void OnEnable() override;
    void LateUpdate() override;

protected:
    void OnShowComplete() override;
    void OnHideComplete() override { spotlight.Restore(); }

private:
    friend struct Describe<FTUEModal>;

    enum class Phase { Changing, WaitingForObjects, Shown };

    void InitForFTUE(bool playOpenAnimation);
    void Highlight();
    bool LacksObjects() const;
    void WaitForObjects();
    void PresentPanel();
    void ChooseSpeaker();
    void StartTypewriter();
    void ClearViewOfLitObjects();
    void SetTyping(bool on);
    void WatchButton();
    void PointAt(RectTransform const& button);

    void OnButtonTapped();
    void ProgressFTUE();
    void GiveUpStep();
    void GoOnOrClose();
    void ProgressToNextFTUEStep();
    void BlockInput();

    Ref<Utilities::PrefabInstantiator> expertInstantiator;
    Ref<Utilities::PrefabInstantiator> hostInstantiator;
    Ref<TweenAnimator> tweenAnimator;
    Ref<TweenAnimator> typewriter;
    Ref<Text> description;
    Ref<LayoutElement> descriptionLayout;
    Ref<Text> speakerName;
    Ref<SceneObject> tapAnywhereHint;
    Ref<JButton> fullScreenButton;
    Ref<SceneObject> inputBlocker;
    Ref<SceneObject> speechPanel;
    Ref<SceneObject> pointer;

    Step step;
    Phase phase = Phase::Changing;
    Spotlight spotlight;
    int canvasOrder = 0;
    bool typeWriterAnimationInProgress = false;
    WaitHandle typewriterStart;
    WaitHandle patience; // runs while there is nothing to tap
};
