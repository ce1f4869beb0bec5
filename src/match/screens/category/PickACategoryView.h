// The panel on which a subject is chosen: a row of subjects, a button that draws others, and the start.
#pragma once
#include "core/Callback.h"
#include "match/screens/category/PickACategorySubjectButton.h"

class GridGroup;
class TweenAnimator;
namespace Game {
class IDecorator;
}

namespace View {

class PickACategoryView : public Component {
public:
    // The start button works once a subject is selected.
    struct StateData {
        PickACategoryFeatureLogic::PickACategoryData PickACategoryData;
        Ref<PickACategorySubjectButton> CurrentlySelectedSubject{};
    };

    void Initialize(Game::IDecorator const& decorator, bool displaySpecificNumQuestions);
    void Show() { Owner().SetActive(true); }
    void Hide() { Owner().SetActive(false); }

    void UpdateState(StateData const& state);
    void AnimateRerollAndUpdateState(StateData const& state);
    void AnimateCategoryChosen(PickACategorySubjectButton const& chosen, Callback onComplete);

private:
    friend struct Describe<PickACategoryView>;
    void UpdateTexts(StateData const& state);
    void UpdateCategoryButtons(StateData const& state);
    void SetAllButtonsInteractable(bool on);
    void SetStartMatchButtonInteractable(bool on);

    Ref<TweenAnimator> tweenAnimator;
    std::shared_ptr<AssetTable<SpriteName> const> stageSpriteDictionary;
    Ref<Image> stageImage;
    Ref<Text> numQuestionsText;
    Ref<Text> selectedCategoryText;
    Ref<JButton> rerollButton;
    Ref<JButton> startMatchButton;
    Ref<SceneObject> startMatchButtonDisabledOverlay;
    std::vector<Ref<PickACategorySubjectButton>> categoryButtons;
    Ref<GridGroup> grid;
    Vector2 wideCell;   // two in a row, for up to four buttons
    Vector2 narrowCell; // three in a row
    bool specificNumQuestions = false;
};

}
