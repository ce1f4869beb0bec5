// The way to a stage's capsule machine, on the stage's picture: still locked, with so many capsules collected, or
// empty.
#pragma once
#include "events/capsules/VedodovurMachineViewModel.h"

template <class T> struct Describe;
class Image;
class JButton;
class Text;
struct Sprite;

namespace View {
class SpriteLookup;

// Holds the pictures and texts and applies what it is told; it doesn't check that the parts agree.
// Which combinations make sense is decided by the controller below.
class StageVedodovurEntranceView : public Component {
public:
    void ToggleLockedSymbol(bool on) { lockedStatusSymbol->SetActive(on); }
    void ToggleCompletedSymbol(bool on) { completedStatusSymbol->SetActive(on); }
    void ToggleFrame(bool completed);
    void SetStageImage(std::string const& stageReference);
    void SetEnterButton(Callback action);
    void EnableBanner(std::string_view top, std::string_view bottom);
    void DisableBanner() { banner->SetActive(false); }

private:
    friend struct Describe<StageVedodovurEntranceView>;

    // This symbol and the next are switched independently of each other, and of the frame.
    Ref<SceneObject> completedStatusSymbol;
    Ref<SceneObject> lockedStatusSymbol;
    std::shared_ptr<Sprite const> incompleteFrameSprite;
    std::shared_ptr<Sprite const> completedFrameSprite;
    Ref<Image> frameImage;
    // Finds the picture by the stage's reference, so no sprite for a stage has to be wired up
    // here.
    Ref<SpriteLookup> stageImage;
    Ref<JButton> enterButton;
    Ref<SceneObject> banner;
    Ref<Text> topText;
    Ref<Text> bottomText;
};

// Chooses one consistent look for each state of the machine. It remembers no state itself: the
// caller must call the fitting method again when the machine's progress or lock changes.
class StageVedodovurEntranceController {
public:
    explicit StageVedodovurEntranceController(StageVedodovurEntranceView& itsView)
        : view(itsView) {}

    // Switches the view's whole object and leaves its contents as they were last set.
    void Show() { view->Owner().SetActive(true); }
    void Hide() { view->Owner().SetActive(false); }
    void ShowLocked(Model::Stage const& stage, Callback enter);
    void ShowInProgress(Model::Stage const& stage, VedodovurMachineViewModel const& viewData, Callback enter);
    void ShowCompleted(Model::Stage const& stage, Callback enter);

private:
    // The part common to the three states. The banner is not touched here, so each caller has to
    // set or hide it afterwards.
    void ShowLook(Model::Stage const& stage, bool locked, bool completed, Callback enter);
    void ShowBanner(std::string_view top, std::string_view bottom);

    Ref<StageVedodovurEntranceView> view;
};

}
