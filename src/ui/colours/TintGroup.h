// Darkens everything below it by one colour and takes that off again: what is locked, claimed or not ready.
#pragma once
#include "ui/tween/TweenCollection.h"

#include <optional>

template <class T> struct Describe;

class TintGroup : public Component {
public:
    // At once, unless there is a tween.
    using Tweening = std::optional<Utilities::TweenParams>;
    void Tint(Tweening const& tweenParams = {});
    void UnTint(Tweening const& tweenParams = {});
    void SetTintColorAndApply(Color const& to, Tweening const& tweenParams = {});

    // The group looks for graphics when it first tints. This looks again, and takes their colours of now as their own.
    void ReinitializeComponents();
    // The colours stay where they are, and the completion doesn't run.
    void CancelAllRunningTweens();

private:
    friend struct Describe<TintGroup>;
    struct TintableComponent {
        Color BaseColor;
        Color CurrentColor;
        std::function<void(Color const&)> apply;
    };

    void FadeTo(Color const& factor, Tweening const& tweenParams);

    Color tint{0.5f, 0.5f, 0.5f, 1};
    std::optional<std::vector<TintableComponent>> tintableComponents;
    RunningTween colorTintTween;
};
