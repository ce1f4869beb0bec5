// One slot of the row of gift boxes: empty, waiting to be started, running, or ready to open.
// The box in it and its time are those of `Model::GiftBoxCell`.
#pragma once
#include "core/Callback.h"
#include "engine/frame/Waiting.h"
#include "engine/graphics/Image.h"
#include "events/giftboxes/GiftBoxCell.h"
#include "ui/instantiators/PrefabInstantiator.h"

class JButton;
class Text;

namespace View {

class SimpleClock;

class GiftBoxCell : public Component {
public:
    using States = Model::GiftBoxCell::GiftBoxCellStates;

    // After every refresh that a change of the slot has caused.
    Event<> OnCellDisplayUpdate;

    void Initialize(std::shared_ptr<Model::GiftBoxCell> model, bool withButtons);
    void UpdateDisplay();
    void OnStatusChanged();
    void SetShowButton(bool visible);
    // The slot that runs shines; while none does, all that could be started.
    void UpdateButtonShine(bool aCellActive);
    void UpdateButtonColor(Color const& color);

    std::shared_ptr<Model::GiftBoxCell> const& CellModel() const { return cellModel; }
    States GetCellState() const { return cellModel->GetBoxCellState(); }
    bool IsEmpty() const { return cellModel->IsEmpty(); }
    bool JustRewarded() const { return cellModel->JustRewarded; }

    // A box that was just won flies in from where the results showed it.
    void HideRewardBox();
    void StartRewardAnimation(RectTransform const& newBoxTransform, float animationSpeedMultiplier,
                              Callback onComplete);
    void SkipRewardAnimation();

private:
    friend struct Describe<GiftBoxCell>;

    void ShowPanels(States state);
    void ShowBox(States state);
    void ShowOrigin(States state);
    TimeSpan CheckTime();
    void CellButtonClick() const;
    void FTUEButtonColorModification();
    void FlyInFrom(Vector2 start, float seconds, Callback onComplete);

    Ref<SceneObject> emptyBackground;
    Ref<SceneObject> activeBackground;
    Ref<SceneObject> readyBackground;
    Ref<SceneObject> buttonShine;
    Ref<Text> rushCostText;
    Ref<Text> boxTypeText;
    Ref<JButton> cellButton;
    Ref<Image> completePanel;
    Ref<Image> claimPanel;
    Ref<Image> lockedPanel;
    std::vector<Ref<SceneObject>> inactiveMessages;
    Ref<SimpleClock> clock;
    Ref<SceneObject> battlePassIcon;
    Ref<Utilities::PrefabInstantiator> boxInstantiator;
    Ref<SceneObject> boxLevelDisplay;
    Ref<Text> boxLevelText;

    std::shared_ptr<Model::GiftBoxCell> cellModel;
    bool showButtons = false;
    WaitHandle pendingArrival;
};

}
