/*
 * Counts a question down against an end time on the game's clock, so that the time left is a
 * difference of two moments and not a sum of frame times. While it is paused or refilling, the
 * time left is held in pauseTime instead, and RunFrom turns it into a new end time. Update ticks,
 * redraws, reports the whole seconds passed and finally raises the time-out. The display values
 * kept by the last redraw also serve the next tick, the next refill and other clocks that show the
 * same time.
 */
#include "match/screens/question/QuestionTimer.h"

#include "core/flow/keys/MatchKeys.h"
#include "core/numbers/Numbers.h"
#include "core/time/QzoSystemTime.h"
#include "services/analytics/QuizoraLogger.h"
#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<QuestionTimer> {
    static constexpr std::string_view name = "QuestionTimer";
    static constexpr FieldList fields{
        Member<&QuestionTimer::timerText>,
        Member<&QuestionTimer::ring>,
        Member<&QuestionTimer::ringColors>,
        Member<&QuestionTimer::backgroundImage>,
        Member<&QuestionTimer::finalBackgroundColor>,
        Member<&QuestionTimer::warningGlow>,
        Member<&QuestionTimer::warningAnimator>,
    };
};
template struct Registered<QuestionTimer>;

static constexpr float shareUsedAtWarning = 0.7f;

void QuestionTimer::StartQuestion(float seconds, bool refill) {
    // At least one second, because the display divides by this duration.
    questionDuration = std::max(seconds, 1.f);
    startTime = QzoSystemTime::Now();
    secondsPassed = -1;
    paused = false;
    // Set before ResetTimer, which leaves the display alone during a refill so that the tween can
    // draw it.
    refilling = refill;
    if (refill) AnimateTimerRefill();
    ResetTimer();
}

void QuestionTimer::AnimateTimerRefill() {
    // Starts from what the clock last showed: with 12 on it and a new duration of 30, it runs from
    // 12 up to 30. A higher old value is cut to the new duration.
    float const from = std::min(static_cast<float>(secondsShown), questionDuration);
    Tweens::CancelAllOf(Owner());
    Tweens::Value(Owner(), from, questionDuration, RefillTimerSeconds, [this](float shown) {
        UpdateTimerDisplay(shown);
    })->SetOnComplete([this] {
        // Cleared first, so that ResetTimer draws the full time and sets the end time anew; the
        // refill thus costs the player nothing.
        refilling = false;
        ResetTimer();
    });
}

void QuestionTimer::PauseTimer() {
    // Read before the flag changes, since SecondsLeft returns pauseTime once the timer stands. A
    // second pause therefore keeps the value of the first.
    pauseTime = SecondsLeft();
    paused = true;
}

void QuestionTimer::ResumeTimer() {
    // Without a pause this does nothing; otherwise an old pauseTime would overwrite the running
    // countdown.
    if (std::exchange(paused, false)) RunFrom(pauseTime);
}

void QuestionTimer::ResetTimer() {
    RunFrom(questionDuration);
    warningAnimator->Rebind();
    if (!refilling) UpdateTimerDisplay(questionDuration);
}

void QuestionTimer::AddToEndTimer(TimeSpan delta) {
    if (IsRunning()) endTime = endTime + delta;
}

void QuestionTimer::FollowClock(TimeSpan delta) {
    // All three moments move together, so the differences between them and the new time stay the
    // same. If the clock goes back 60 seconds, the end time does too, and 12 seconds left remain
    // 12.
    for (DateTime* const moment : {&startTime, &endTime, &lastSeen}) *moment = *moment + delta;
}

void QuestionTimer::RunFrom(float secondsLeft) {
    pauseTime = secondsLeft;
    lastSeen = QzoSystemTime::Now();
    endTime = lastSeen + SpanFromSeconds(secondsLeft);
}

float QuestionTimer::SecondsLeft() const {
    return IsRunning() ? static_cast<float>(TotalSeconds(endTime - QzoSystemTime::Now())) : pauseTime;
}

void QuestionTimer::Update() {
    if (!IsRunning()) return;
    // Turning the device's clock back wins no time.
    DateTime const now = QzoSystemTime::Now();
    if (now < lastSeen) FollowClock(now - lastSeen);
    lastSeen = now;

    float const left = SecondsLeft();
    QuizoraLogger::SetSecondsLeftInLastQuestion(ToInteger<int>(left));
    // Before the display is updated, because Tick compares with the second shown in the previous
    // frame.
    Tick(left);
    UpdateTimerDisplay(std::max(left, 0.f));

    int const passed = ToInteger<int>(TotalSeconds(now - startTime));
    if (std::exchange(secondsPassed, passed) != passed) SecondsChanged.Raise(passed);
    if (left >= 0) return;

    // Stops further updates, which is what makes the time-out come once. The time kept here is
    // below zero, so a new run needs ResetTimer or StartQuestion, not just ResumeTimer.
    PauseTimer();
    // The warning has sped the animator up to 3 by now; the failure plays at normal speed.
    warningAnimator->SetSpeed(1);
    warningAnimator->SetTrigger("Failed");
    SoundManager::PlaySound("time-up");
    EventManager::Trigger(EventKeys::QuestionTimeOut);
}

void QuestionTimer::Tick(float remaining) {
    constexpr int tickingSeconds = 5;
    constexpr int urgentSeconds = 3;
    int const seconds = ToInteger<int>(std::ceil(remaining));
    // Sounds once per second, in the frame where the rounded-up number drops: 4.98 left after a
    // shown 6 gives the tick for 5, and 4.96 is silent. 5 and 4 use the plain tick, 3 to 1 the
    // last one.
    if (seconds >= secondsShown || seconds > tickingSeconds || seconds < 1) return;
    SoundManager::PlaySound(seconds > urgentSeconds ? "tick" : "tick-last");
}

void QuestionTimer::UpdateTimerDisplay(float remaining) {
    // Bonus time can lift the rest above the duration: 25 seconds of 20 show as 25, with the ring
    // just full.
    shareShown = std::min(remaining / questionDuration, 1.f);
    float const shareUsed = 1 - shareShown;
    secondsShown = ToInteger<int>(std::ceil(remaining));
    timerText->SetText(std::to_string(secondsShown));
    ring->SetFillAmount(shareShown);
    ring->SetTint(ColorShown());
    // The card keeps its plain colour for the first half. With 5 of 20 seconds left, 0.75 is used
    // and the blend is 0.5.
    backgroundImage->SetTint(Lerp(Color(), finalBackgroundColor, std::max(2 * shareUsed - 1, 0.f)));
    UpdateWarning(shareUsed);
}

void QuestionTimer::UpdateWarning(float shareUsed) {
    warningGlow->Owner().SetActive(shareUsed >= shareUsedAtWarning);
    // Runs from 0 at the warning to 1 at the end, and below 0 before it, where the clamp holds the
    // lowest values. At 0.85 used it is 0.5, which gives an alpha of 0.7 and a speed of 1.8.
    float const urgency = (shareUsed - shareUsedAtWarning) / (1 - shareUsedAtWarning);
    warningGlow->SetAlpha(LerpClamped(0.4f, 1, urgency));
    warningAnimator->SetSpeed(LerpClamped(0.6f, 3, urgency));
}
