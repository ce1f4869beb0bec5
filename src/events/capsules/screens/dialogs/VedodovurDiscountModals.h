// The two dialogs of a capsule machine's discount: one brings it, the other asks whether it should go unused.
#pragma once
#include "events/capsules/CapsulePayloads.h"
#include "ui/dialogs/GenericModal.h"

class Canvas;
class DiscountTag;
class DiscountTagAnimationKeyFrames;

// When it closes, its tag jumps up and flies to the machine, which then lowers its price.
class VedodovurDiscountSpinCelebrateDiscountModal : public GenericModal {
public:
    using Data = VedodovurDiscountSpinCelebrateDiscountModalData;
    void Initialize(Data const& newData);

private:
    friend struct Describe<VedodovurDiscountSpinCelebrateDiscountModal>;
    void OnShowComplete() override;
    void InstantiateObjectsAndInitialize();
    void CloseAction();
    void ToggleButtons(bool on);
    ActionQueue CreateCloseModalAnimationQueue();
    ActionQueue CreateDiscountTagAnimationQueue();
    void EnqueueJump(ActionQueue& queue);
    std::vector<Vector2> FlightPath() const;
    void SetTagHeightScale(float scale, float seconds, Callback onComplete);
    void LandTag();

    Ref<JButton> okayButton;
    Ref<JButton> closeButton;
    Ref<SceneObject> modalContent;
    Ref<Utilities::MultiPrefabInstantiator> discountTagInstantiator;
    Ref<Utilities::MultiPrefabInstantiator> discountTagKeyFramesInstantiator;
    std::vector<Ref<SceneObject>> betScalingContent;
    float panelSlideAwayTime = 0;
    float discountTagMovementCurveAnimTime = 0;
    float discountTagScaleAnimTime = 0;
    float discountTagRotationAnimTime = 0;
    float discountTagNumberOfRotations = 0;
    float discountTagFullJumpAnimTime = 0;
    float discountTagJumpAnimRatioTime = 0; // the part of the jump that is spent ducking
    float discountTagJumpAnimShrinkRatio = 0;

    Data data;
    Ref<SceneObject> discountTag;
    Ref<Canvas> discountTagCanvas;
    Ref<DiscountTagAnimationKeyFrames> animationKeyFrames;
    Ref<SceneObject> discountTagLastKeyFrame;
    std::optional<Vector2> originalPosition;
    ActionQueue viewDiscountAnimation;
};

class VedodovurDiscountSpinForfeitDiscountModal : public GenericModal {
public:
    using Data = VedodovurDiscountSpinForfeitDiscountModalData;
    void Initialize(Data const& data);

private:
    friend struct Describe<VedodovurDiscountSpinForfeitDiscountModal>;
    Ref<JButton> stayButton;
    Ref<JButton> leaveButton;
    Ref<JButton> closeButton;
    Ref<DiscountTag> discountTag;
};
