// Brings a dialog's content in and out, and says when that is over. It plays the triggers "PopIn" and "Hide" of an
// Animator, whose clips end by calling FinishedAnimating; without an Animator it simply fades its object.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

template <class T> struct Describe;
class Animator;

class ModalContentAnimator : public Component {
public:
    // There is one callback: an animation that another one interrupts never reports its end.
    virtual void Show(Callback onFinished);
    virtual void Hide(Callback onFinished);
    void SetOnFinishedAnimating(Callback onFinished) { onFinishedAnimating = std::move(onFinished); }
    void FinishedAnimating() { SafeInvoke(onFinishedAnimating); }

    float TotalTime() const;

private:
    friend struct Describe<ModalContentAnimator>;
    Animator* Clips() const;
    void Fade(float from, float to);

    Ref<Animator> animator; // the one on the same object unless another is given
    std::string sound;      // heard when the content comes in
    Callback onFinishedAnimating;
    int fade = 0;
};
