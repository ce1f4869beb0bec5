/*
 * Runs two discount dialogs. In the first, closing slides the panel away while the discount tag
 * jumps, flies along a curve and is replaced by a fresh tag at its destination. Two queues start
 * together for this; a third, which a listener may supply, starts when the tag lands and ends with
 * the caller's completion callback. Initialize has to come before closing, since it sets the tag,
 * the key frames and the rest position that the queues read. The second dialog ties each way out
 * to a callback followed by dismissal.
 */
#include "events/capsules/screens/dialogs/VedodovurDiscountModals.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "engine/layout/Canvas.h"
#include "match/results/screens/dialogs/DiscountTag.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/sound/SoundManager.h"

// Can name private fields because the class declares it a friend. What is set while the dialog
// runs, such as the data, the flying tag and the rest position, is left out of the list.
template <> struct Describe<VedodovurDiscountSpinCelebrateDiscountModal> {
    using Self = VedodovurDiscountSpinCelebrateDiscountModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "VedodovurDiscountSpinCelebrateDiscountModal";
    static constexpr FieldList fields{
        Member<&Self::okayButton>,
        Member<&Self::closeButton>,
        Member<&Self::modalContent>,
        Member<&Self::discountTagInstantiator>,
        Member<&Self::discountTagKeyFramesInstantiator>,
        Member<&Self::betScalingContent>,
        Member<&Self::panelSlideAwayTime>,
        Member<&Self::discountTagMovementCurveAnimTime>,
        Member<&Self::discountTagScaleAnimTime>,
        Member<&Self::discountTagRotationAnimTime>,
        Member<&Self::discountTagNumberOfRotations>,
        Member<&Self::discountTagFullJumpAnimTime>,
        Member<&Self::discountTagJumpAnimRatioTime>,
        Member<&Self::discountTagJumpAnimShrinkRatio>,
    };
};
template struct Registered<VedodovurDiscountSpinCelebrateDiscountModal>;

template <> struct Describe<VedodovurDiscountSpinForfeitDiscountModal> {
    using Self = VedodovurDiscountSpinForfeitDiscountModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "VedodovurDiscountSpinForfeitDiscountModal";
    static constexpr FieldList fields{
        Member<&Self::stayButton>,
        Member<&Self::leaveButton>,
        Member<&Self::closeButton>,
        Member<&Self::discountTag>,
    };
};
template struct Registered<VedodovurDiscountSpinForfeitDiscountModal>;

// The data is copied because closing and landing read it long after this call returns. A second
// call on the same dialog destroys the old tag and key frames and switches the buttons on again.
void VedodovurDiscountSpinCelebrateDiscountModal::Initialize(Data const& newData) {
    data = newData;
    discountTagLastKeyFrame = &data.DestinationDiscountTagInstantiator->Owner();
    InstantiateObjectsAndInitialize();
    // Taken once, so that a later call can't mistake a panel that has slid away for one at rest.
    if (!originalPosition) originalPosition = modalContent->Transform().LocalPosition();
    ToggleButtons(true);
    okayButton->SetAction([this] { CloseAction(); });
    SetCloseAndBackButtonAction([this] { CloseAction(); });
}

void VedodovurDiscountSpinCelebrateDiscountModal::InstantiateObjectsAndInitialize() {
    for (auto const& line : betScalingContent) line->SetActive(data.ShowBetScalingContent);
    discountTagInstantiator->DestroyAllObjects();
    auto& tag = *discountTagInstantiator->InstantiateOneOfMany<DiscountTag>();
    tag.Initialize(data.DiscountPercent, true);
    discountTag = &tag.Owner();
    discountTagCanvas = discountTag->Get<Canvas>();
    discountTagKeyFramesInstantiator->DestroyAllObjects();
    animationKeyFrames = discountTagKeyFramesInstantiator->InstantiateOneOfMany<DiscountTagAnimationKeyFrames>();
}

void VedodovurDiscountSpinCelebrateDiscountModal::OnShowComplete() { SoundManager::PlaySound("unlock"); }

// The state of okayButton doubles as the mark that closing has begun, which CloseAction checks.
void VedodovurDiscountSpinCelebrateDiscountModal::ToggleButtons(bool on) {
    okayButton->SetInteractable(on);
    closeButton->SetInteractable(on);
}

void VedodovurDiscountSpinCelebrateDiscountModal::CloseAction() {
    if (!okayButton->Interactable()) return; // the back key during the flight
    ToggleButtons(false);
    // This empty queue stays if nobody answers the event, so OnComplete still runs on landing. A
    // listener has to call back before Trigger returns, or its queue would replace the one
    // OnComplete was added to.
    viewDiscountAnimation = ActionQueue(*this);
    EventManager::Trigger(EventKeys::SetupViewDiscountAnimationQueue,
                          [this](ActionQueue const& ofTheMachine) { viewDiscountAnimation = ofTheMachine; });
    viewDiscountAnimation.EnqueueImmediateConsuming([onComplete = data.OnComplete] { SafeInvoke(onComplete); });
    // Both queues are built before either starts, so the flight path is measured while the panel
    // is still at rest.
    ActionQueue panel = CreateCloseModalAnimationQueue();
    ActionQueue tag = CreateDiscountTagAnimationQueue();
    panel.Start();
    tag.Start();
}

ActionQueue VedodovurDiscountSpinCelebrateDiscountModal::CreateCloseModalAnimationQueue() {
    ActionQueue queue(*this);
    queue.Enqueue([this](Callback resume) {
        float const screenWidth = Canvas::Of(Owner())->Root().Owner().Transform().Size().x;
        Tweens::MoveLocal(*modalContent, *originalPosition + Vector2{screenWidth, 0}, panelSlideAwayTime)
            ->SetEase(Ease::InBack)
            .SetOnComplete(resume);
    });
    queue.Enqueue([this](Callback resume) { Dismiss(resume); });
    // Comes after the dismissal, so the panel isn't seen jumping back, and the next show starts
    // from the rest position.
    queue.EnqueueImmediateConsuming([this] { modalContent->Transform().SetLocalPosition(*originalPosition); });
    return queue;
}

// The first and the last point only give the curve its direction.
std::vector<Vector2> VedodovurDiscountSpinCelebrateDiscountModal::FlightPath() const {
    // World positions, since the tag changes its parent before it flies. Three key frames give
    // seven points: the start twice, the three frames, the landing twice.
    Vector2 const start = discountTag->Transform().Position();
    std::vector<Vector2> path{start, start};
    for (auto const& frame : animationKeyFrames->KeyFramesOrdered()) path.push_back(frame->Transform().Position());
    path.insert(path.end(), 2, discountTagLastKeyFrame->Transform().Position());
    return path;
}

// It belongs to the machine's screen from now on, and outlives the dialog's.
ActionQueue VedodovurDiscountSpinCelebrateDiscountModal::CreateDiscountTagAnimationQueue() {
    auto const path = FlightPath();
    Vector2 const landing = discountTagLastKeyFrame->Transform().Size();
    Vector2 const start = discountTag->Transform().Size();
    // A tag 200 wide that lands on a target 50 wide ends at scale 0.25. Width and height have
    // their own ratios, so the tag takes on the target's proportions.
    Vector2 const ratio{landing.x / start.x, landing.y / start.y};
    ActionQueue queue(*discountTagLastKeyFrame);
    // Has to be the first step: once the tag hangs on the destination, the sliding panel no longer
    // carries it along.
    queue.EnqueueImmediateConsuming([this] {
        discountTag->SetParent(discountTagLastKeyFrame.Get());
        discountTagCanvas->SetOverrideSorting(true);
        discountTagCanvas->SetSortingOrder(100);
    });
    EnqueueJump(queue);
    queue.Enqueue([=, this](Callback resume) {
        SoundManager::PlaySound("whoosh");
        Tweens::Scale(*discountTag, ratio, discountTagScaleAnimTime);
        Tweens::Rotate(*discountTag, discountTagNumberOfRotations * 360, discountTagRotationAnimTime)
            ->SetEase(Ease::OutCubic);
        // Only the spline resumes the queue. Scaling and rotation run beside it, and if their
        // times are longer they are cut short, because the tag is destroyed on landing.
        Tweens::AlongSpline(*discountTag, path, discountTagMovementCurveAnimTime, Tweens::Space::World)
            ->SetEase(Ease::OutSine)
            .SetOnComplete(resume);
    });
    queue.EnqueueImmediateConsuming([this] {
        discountTagCanvas->SetOverrideSorting(false);
        viewDiscountAnimation.Start();
        LandTag();
    });
    return queue;
}

// It ducks on its lower edge, and springs up.
void VedodovurDiscountSpinCelebrateDiscountModal::EnqueueJump(ActionQueue& queue) {
    // A full jump of 0.5 seconds with a ratio of 0.4 ducks for 0.2 seconds and springs up for the
    // other 0.3.
    float const ducking = discountTagFullJumpAnimTime * discountTagJumpAnimRatioTime;
    queue.Enqueue([=, this](Callback resume) {
        discountTag->Transform().MovePivot({0.5f, 0});
        SetTagHeightScale(discountTagJumpAnimShrinkRatio, ducking, resume);
    });
    queue.Enqueue([=, this](Callback resume) {
        SetTagHeightScale(1, discountTagFullJumpAnimTime - ducking, [=, this] {
            // The pivot returns to the middle before the queue goes on, so the tag spins around
            // its centre in flight and not around its lower edge.
            discountTag->Transform().MovePivot({0.5f, 0.5f});
            resume();
        });
    });
}

// Keeps the current width scale and changes the height alone.
void VedodovurDiscountSpinCelebrateDiscountModal::SetTagHeightScale(float scale, float seconds, Callback onComplete) {
    Vector2 const now = discountTag->Transform().Scale();
    Tweens::Scale(*discountTag, {now.x, scale}, seconds)->SetOnComplete(std::move(onComplete));
}

// The flying tag is swapped for a new one made by the destination's own instantiator, which can
// then clear it like its other objects.
void VedodovurDiscountSpinCelebrateDiscountModal::LandTag() {
    auto& destination = *data.DestinationDiscountTagInstantiator;
    destination.DestroyAllObjects();
    destination.InstantiateOneOfMany<DiscountTag>()->Initialize(data.DiscountPercent, true);
    Destroy(*discountTag);
    discountTagKeyFramesInstantiator->DestroyAllObjects();
}

void VedodovurDiscountSpinForfeitDiscountModal::Initialize(Data const& data) {
    discountTag->Initialize(data.DiscountPercent, false);
    // The returned action holds its own copy of the callback, as the data may be gone by the time
    // a button is pressed. The callback runs before the dialog is dismissed.
    auto const closeWith = [this](Callback const& action) {
        return [this, action] {
            SafeInvoke(action);
            Dismiss();
        };
    };
    stayButton->SetAction(closeWith(data.OnStayAction));
    leaveButton->SetAction(closeWith(data.OnLeaveAction));
    SetCloseAndBackButtonAction(closeWith(data.OnCloseAction));
}
