/*
 * Creates a box, fits it to its place and flies it to another holder. A move runs two tweens side
 * by side, and the end of the longer one calls HandOver, which takes the box out of this holder
 * and puts it into the destination. Until then the box is still assigned here, so clearing this
 * holder in mid-flight destroys it. A filled moveBoxTweens marks a running move and blocks a
 * second one.
 */
#include "events/giftboxes/screens/ladder/ProgressViewGiftBoxHolder.h"

#include "ui/ScreenKit.h"

template <> struct Describe<ProgressViewGiftBoxHolder> {
    static constexpr std::string_view name = "ProgressViewGiftBoxHolder";
    static constexpr FieldList fields{
        Member<&ProgressViewGiftBoxHolder::giftBoxInstantiator>,
    };
};
template struct Registered<ProgressViewGiftBoxHolder>;

static void ReportMisuseOfHolder(std::string const& what) {
    Com::Tarv::Utilities::Log::Exception("ProgressViewGiftBoxHolder", what);
}

void ProgressViewGiftBoxHolder::InstantiateNewGiftBox(ProgressViewGiftBoxInitializer const& initializer) {
    ClearGiftBoxAssignmentAndDestroyPrefab();
    giftBoxInstantiator->ReleaseObject();
    Ref const box(giftBoxInstantiator->Instantiate<View::ProgressViewGiftBox>());
    box->Transform().SetScale(ScaleThatFits(*box));
    initializer.Initialize(*box);
    AssignGiftBox(box.Get());
}

void ProgressViewGiftBoxHolder::AssignGiftBox(View::ProgressViewGiftBox* box) {
    if (assignedGiftBox) ReportMisuseOfHolder("A gift box is already assigned; clear the holder first");
    assignedGiftBox = box;
}

void ProgressViewGiftBoxHolder::ClearGiftBoxAssignmentAndDestroyPrefab() {
    // The tweens are cancelled before the box is destroyed, so they don't go on moving an object
    // that is gone.
    std::exchange(moveBoxTweens, {}).Cancel();
    if (auto const box = std::exchange(assignedGiftBox, nullptr)) Destroy(box->Owner());
}

void ProgressViewGiftBoxHolder::MoveBoxTo(ProgressViewGiftBoxHolder& destination, OnMoved onComplete,
                                          MoveBoxMode mode) {
    if (std::string const refusal = WhyNotTo(destination); !refusal.empty()) {
        ReportMisuseOfHolder(refusal);
        if (onComplete) onComplete(GiftBox());
        return;
    }
    SceneObject& box = assignedGiftBox->Owner();
    if (mode == MoveBoxMode::ReparentBeforeMoving) box.SetParent(&destination.Place());

    // The flight takes longer than the change of size, so its end is the end of the move.
    auto const arrive = [this, destination = Ref(destination), onComplete = std::move(onComplete)] {
        // HandOver empties assignedGiftBox, so the box is noted first for the callback. If the
        // destination is gone by now, the box stays assigned here, and the callback still runs.
        auto const moved = assignedGiftBox;
        moveBoxTweens = {};
        if (destination) HandOver(*destination);
        if (onComplete) onComplete(moved.Get());
    };
    moveBoxTweens = {
        Tweens::Scale(box, destination.ScaleThatFits(*assignedGiftBox), 0.5f)->SetEase(Ease::InOutExpo),
        Tweens::MoveWorld(box, destination.Place().Transform().Position(), 0.6f)
            ->SetEase(Ease::InOutExpo)
            .SetOnComplete(WhileAlive(*this, arrive)),
    };
}

void ProgressViewGiftBoxHolder::MoveBoxTo(ProgressViewGiftBoxHolder& destination, Callback onComplete,
                                          MoveBoxMode mode) {
    MoveBoxTo(destination, OnMoved([onComplete](View::ProgressViewGiftBox*) { SafeInvoke(onComplete); }), mode);
}

Vector2 ProgressViewGiftBoxHolder::ScaleThatFits(View::ProgressViewGiftBox const& box) const {
    // Only the height counts: a place 120 high and a box 80 high give 120 / 80 = 1.5, used on both
    // axes so that the box keeps its proportions. The box must have a height other than 0.
    float const factor = Place().Transform().Size().y / box.Transform().Size().y;
    return {factor, factor};
}

std::string ProgressViewGiftBoxHolder::WhyNotTo(ProgressViewGiftBoxHolder const& destination) const {
    if (&destination == this) return "Moving a gift box onto its own holder is not supported";
    if (!assignedGiftBox) return Owner().Name() + " has no gift box to move";
    return moveBoxTweens.Count() > 0 ? "The gift box is already moving" : "";
}

void ProgressViewGiftBoxHolder::HandOver(ProgressViewGiftBoxHolder& destination) {
    // The box leaves this holder before the other one takes it. The destination is cleared before
    // AssignGiftBox, which reports a holder that is still taken. Position and scale are set again
    // because the tweens aimed at values read when the flight began.
    auto const box = std::exchange(assignedGiftBox, nullptr);
    destination.ClearGiftBoxAssignmentAndDestroyPrefab();
    destination.AssignGiftBox(box.Get());
    box->Owner().SetParent(&destination.Place());
    box->Transform().SetPosition(destination.Place().Transform().Position());
    box->Transform().SetScale(destination.ScaleThatFits(*box));
}
