/*
 * Writes a time span into a text, from the ticks of the base class or from a tween. Both go
 * through SetText, which remembers the span shown so that the next tween can start there.
 */
#include "ui/progress/SimpleClock.h"

#include "engine/assets/Registered.h"
#include "ui/format/TextFormatter.h"
#include "ui/tween/TweenHelper.h"

template struct Registered<View::SimpleClock>;

namespace View {
void SimpleClock::Initialize(std::function<TimeSpan()> timeRemaining, std::function<bool()> shouldStop,
                             bool hidesWhenTimeUp, std::function<std::string(TimeSpan)> formatter) {
    SimpleClockMechanism::Initialize(std::move(timeRemaining), std::move(shouldStop));
    hideWhenTimeUp = hidesWhenTimeUp;
    timeFormatter = std::move(formatter);
}

void SimpleClock::SetText(TimeSpan span) {
    // Works both ways: a span above zero shows the object again.
    if (hideWhenTimeUp) Owner().SetActive(span > TimeSpan::zero());
    currentlyDisplayedTime = span;
    time->SetText(timeFormatter ? timeFormatter(span) : TextFormatter::LongDuration(span));
}

void SimpleClock::AnimateText(TimeSpan target, float animationTime, Callback onComplete) {
    // The next tick would write over the tween's text.
    if (Ticking()) return void(SafeInvoke(onComplete));
    auto const show = [this](TimeSpan span) { SetText(span); };
    TweenHelper::TweenTimespan(Owner(), show, currentlyDisplayedTime, target, animationTime)
        ->SetOnComplete(std::move(onComplete));
}
}
