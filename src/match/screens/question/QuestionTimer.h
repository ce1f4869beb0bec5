// The countdown of a question, by the game's clock. As the time runs out the ring empties and reddens, the card
// blushes, a glow beats faster and the seconds tick.
#pragma once
#include "core/time/DateTime.h"
#include "engine/frame/Event.h"
#include "engine/objects/Component.h"
#include "engine/values/Gradient.h"

template <class T> struct Describe;
class Animator;
class CanvasGroup;
class Image;
class Text;
class Tween;

class QuestionTimer : public Component {
public:
    static constexpr float RefillTimerSeconds = 0.5f;

    // With the whole seconds since the question was shown: in its first frame, and then whenever they change.
    Event<int> SecondsChanged;

    // With a refill, the ring fills up first, and the full time is held until then.
    void StartQuestion(float seconds, bool refill);
    void PauseTimer();
    void ResumeTimer();
    // What the clock shows.
    int SecondsShown() const { return secondsShown; }
    float ShareShown() const { return shareShown; }
    Color ColorShown() const { return ringColors.At(shareShown); }

    // Back to the full time; it goes on running or standing as it did.
    void ResetTimer();
    // Only while it runs.
    void AddToEndTimer(TimeSpan delta);

    // The clock was set, and the time left stays as it is.
    void FollowClock(TimeSpan delta);

    // Raises QuestionTimeOut, once.
    void Update() override;

private:
    friend struct Describe<QuestionTimer>;

    bool IsRunning() const { return !paused && !refilling; }
    float SecondsLeft() const;
    void RunFrom(float secondsLeft);
    void AnimateTimerRefill();
    void UpdateTimerDisplay(float remaining);
    void UpdateWarning(float shareUsed);
    void Tick(float remaining);

    Ref<Text> timerText;
    Ref<Image> ring;
    Gradient ringColors;
    Ref<Image> backgroundImage;
    Color finalBackgroundColor;
    Ref<CanvasGroup> warningGlow;
    Ref<Animator> warningAnimator;

    float questionDuration = 1;
    DateTime startTime;
    DateTime endTime;
    DateTime lastSeen;
    float pauseTime = 0; // the seconds left, while it does not run
    bool paused = true;
    bool refilling = false;
    int secondsPassed = -1;
    int secondsShown = 0;
    float shareShown = 1;
};
