// A place on the ladder for one box, which can fly to another such place. The box is scaled to the height of its place.
#pragma once
#include "events/giftboxes/screens/ladder/ProgressViewGiftBox.h"
#include "events/giftboxes/screens/ladder/ProgressViewGiftBoxInitializer.h"
#include "ui/instantiators/PrefabInstantiator.h"
#include "ui/tween/TweenCollection.h"

class ProgressViewGiftBoxHolder : public Component {
public:
    enum class MoveBoxMode { ReparentAfterMoving, ReparentBeforeMoving };
    using OnMoved = std::function<void(View::ProgressViewGiftBox*)>;

    // None while it is empty. A flying box belongs to the place it came from.
    View::ProgressViewGiftBox* GiftBox() const { return assignedGiftBox.Get(); }
    void InstantiateNewGiftBox(ProgressViewGiftBoxInitializer const& initializer);
    void AssignGiftBox(View::ProgressViewGiftBox* box);
    // Ends a flight, whose callback is dropped.
    void ClearGiftBoxAssignmentAndDestroyPrefab();

    // The box that stood at the destination is destroyed. A move that can't be made is reported and calls back at once.
    void MoveBoxTo(ProgressViewGiftBoxHolder& destination, OnMoved onComplete, MoveBoxMode mode);
    void MoveBoxTo(ProgressViewGiftBoxHolder& destination, Callback onComplete, MoveBoxMode mode);
    void MoveBoxTo(ProgressViewGiftBoxHolder& destination, MoveBoxMode mode) {
        MoveBoxTo(destination, Callback(), mode);
    }

private:
    friend struct Describe<ProgressViewGiftBoxHolder>;

    SceneObject& Place() const { return giftBoxInstantiator->Owner(); }
    Vector2 ScaleThatFits(View::ProgressViewGiftBox const& box) const;
    std::string WhyNotTo(ProgressViewGiftBoxHolder const& destination) const;
    void HandOver(ProgressViewGiftBoxHolder& destination);

    Ref<Utilities::PrefabInstantiator> giftBoxInstantiator;
    Ref<View::ProgressViewGiftBox> assignedGiftBox;
    TweenCollection moveBoxTweens;
};
