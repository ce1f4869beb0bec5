/*
 * Passes one setting or one cancellation on to a group of tweens. The handles stay in the shared
 * state after their tweens have ended, so the setters go through Living first, while Count and the
 * index operator still see the ended ones. A setting reaches only the tweens added before the
 * call.
 */
#include "ui/tween/TweenCollection.h"

void RunningTween::Cancel(bool callOnComplete) const {
    if (tween) Tweens::Cancel(tween->Id(), callOnComplete);
}

TweenCollection& TweenCollection::Add(RunningTween tween) {
    state->tweens.push_back(std::move(tween));
    return *this;
}

std::vector<Tween*> TweenCollection::Living() const {
    std::vector<Tween*> living;
    for (RunningTween const& tween : state->tweens)
        if (tween) living.push_back(tween.AssociatedTween());
    return living;
}

TweenCollection& TweenCollection::SetOnComplete(Callback onComplete) {
    auto const living = Living();
    // All callbacks share this counter, fixed at the number living now: with three tweens it goes
    // 3, 2, 1, 0, and the last to complete runs onComplete. A tween cancelled without its
    // completion doesn't count down, and then onComplete stays unrun.
    auto const running = std::make_shared<std::size_t>(living.size());
    for (Tween* const tween : living)
        tween->SetOnComplete([running, onComplete] {
            if (--*running == 0) SafeInvoke(onComplete);
        });
    if (living.empty()) SafeInvoke(onComplete);
    return *this;
}

TweenCollection& TweenCollection::SetDelay(float seconds) {
    for (Tween* const tween : Living()) tween->SetDelay(seconds);
    return *this;
}

TweenCollection& TweenCollection::AddDelay(float seconds) {
    for (Tween* const tween : Living()) tween->SetDelay(tween->Delay() + seconds);
    return *this;
}

TweenCollection& TweenCollection::SetEase(Ease ease) {
    for (Tween* const tween : Living()) tween->SetEase(ease);
    return *this;
}

// Emptied first: a completion may start the next animation in this collection.
void TweenCollection::Cancel(bool callOnComplete) const {
    for (RunningTween const& tween : std::exchange(state->tweens, {})) tween.Cancel(callOnComplete);
}

Ref<Tween> TweenHandleExtensions::SetOnComplete(Ref<Tween> tween, Callback onComplete) {
    if (onComplete) tween->SetOnComplete(std::move(onComplete));
    return tween;
}

Ref<Tween> TweenHandleExtensions::AddOnComplete(Ref<Tween> tween, Callback onComplete) {
    tween->SetOnComplete([before = tween->OnComplete(), onComplete = std::move(onComplete)] {
        SafeInvoke(before);
        SafeInvoke(onComplete);
    });
    return tween;
}
