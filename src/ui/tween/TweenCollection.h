// Handles of running tweens: one by itself, and several that are one animation together.
#pragma once
#include "core/Callback.h"
#include "engine/motion/Tween.h"

// An empty one names no tween, and cancelling it does nothing.
class RunningTween {
public:
    RunningTween() = default;
    explicit RunningTween(int id)
        : tween(Tweens::Find(id)) {}
    RunningTween(Ref<Tween> handle)
        : tween(std::move(handle)) {}
    RunningTween(Tween& handle)
        : tween(handle) {}

    explicit operator bool() const { return bool(tween); }
    int Id() const { return tween ? tween->Id() : 0; }
    // None once it has completed or was cancelled.
    Tween* AssociatedTween() const { return tween.Get(); }
    float Duration() const { return tween ? tween->Delay() + tween->Duration() : 0; }
    void Cancel(bool callOnComplete = false) const;

private:
    Ref<Tween> tween;
};

// Copies are the same collection.
class TweenCollection {
public:
    TweenCollection() = default;
    TweenCollection(std::initializer_list<RunningTween> tweens) { state->tweens = tweens; }

    TweenCollection& Add(RunningTween tween);
    TweenCollection& Add(int id) { return Add(RunningTween(id)); }
    int Count() const { return static_cast<int>(state->tweens.size()); }
    RunningTween const& operator[](std::size_t index) const { return state->tweens.at(index); }

    // Runs when all that live now have completed, at once when none does. It takes the place of their own completions.
    TweenCollection& SetOnComplete(Callback onComplete);
    TweenCollection& SetDelay(float seconds);
    TweenCollection& AddDelay(float seconds);
    TweenCollection& SetEase(Ease ease);
    void Cancel(bool callOnComplete = false) const;

private:
    struct State {
        std::vector<RunningTween> tweens;
    };
    std::vector<Tween*> Living() const;

    std::shared_ptr<State> state = std::make_shared<State>();
};

namespace TweenHandleExtensions {
// Without a callback the tween keeps the one it has.
Ref<Tween> SetOnComplete(Ref<Tween> tween, Callback onComplete);
// After the one it has.
Ref<Tween> AddOnComplete(Ref<Tween> tween, Callback onComplete);
}

namespace Utilities {
// For what may be tweened or happen at once.
struct TweenParams {
    explicit TweenParams(float time, Callback onComplete = {}, Ease easeType = Ease::Linear)
        : Time(time)
        , OnComplete([onComplete = std::move(onComplete)] { SafeInvoke(onComplete); })
        , EaseType(easeType) {}

    float Time;
    Callback OnComplete;
    Ease EaseType;
};
}
