// Lets the label of the player's event points shine when more of them land in it.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

class Animator;
template <class T> struct Describe;

namespace View {

class OwnedEventPointsLabelAnimator : public Component {
public:
    void PlayShine(Callback onComplete = {});
    void ResetAnimatorState();

    // Called by the clip.
    void CallOnComplete();

private:
    friend struct Describe<OwnedEventPointsLabelAnimator>;

    Ref<Animator> animator;
    Callback curOnComplete;
};

}
