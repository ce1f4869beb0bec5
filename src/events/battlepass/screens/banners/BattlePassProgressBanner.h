// The season pass outside its tab: prizes to claim, the points so far, or when the next season begins.
#pragma once
#include "core/Callback.h"
#include "core/time/DateTime.h"
#include "engine/objects/Component.h"

class Image;
class JButton;
class ProgressBar;
struct Sprite;

namespace View {
class SimpleClock;

class BattlePassProgressBanner : public Component {
public:
    // None holds only until the first Show method is called; no method goes back to it.
    enum class State { None, CanBeClaimed, ProgressPending, NextEventCountdown, ComingSoon };

    // Without an action the button keeps the one before.
    void ShowCanBeClaimed(Callback claimAction = {});
    // The callback runs once, when eventEndTime is reached on the clock. If that time is already
    // past, the first reading of the clock calls it.
    void ShowProgressPending(int currentValue, int maxValue, DateTime eventEndTime, Callback onTimeUp = {});
    void ShowNextEventStartTime(DateTime nextEventStartTime, Callback onStartTimeReached);
    void ShowGenericComingSoonBlurb();
    State CurrentState() const { return state; }

    // Moves the bar without changing the state or the maximum, so ShowProgressPending should have
    // set both before.
    void AnimateToProgressMade(int progressMade, float duration, Callback onComplete);
    void CancelProgressBarAnimation();

private:
    friend struct Describe<BattlePassProgressBanner>;
    // The common first step of the four public Show methods; it stops both clocks, so they start
    // theirs afterwards.
    void Show(State next, std::shared_ptr<Sprite const> const& frame);

    Ref<Image> bannerFrame;
    std::shared_ptr<Sprite const> unclaimableFrame;
    std::shared_ptr<Sprite const> claimableFrame;
    // The four lists may share objects: Show turns off all of them before it turns on those of the
    // chosen state.
    std::vector<Ref<SceneObject>> unclaimableContent;
    std::vector<Ref<SceneObject>> claimableContent;
    std::vector<Ref<SceneObject>> nextEventStateContent;
    std::vector<Ref<SceneObject>> comingSoonStateContent;
    Ref<JButton> unclaimableButton;
    Ref<JButton> claimButton;
    Ref<ProgressBar> progressBar;
    Ref<SimpleClock> countdownTimer;
    Ref<SimpleClock> nextEventCountdown;

    State state = State::None;
};

}
