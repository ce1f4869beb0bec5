// The screen between two questions. Each of its turns ends with ProgressComplete; each kind of mode derives its own.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "match/Match.h"
#include "match/screens/ISubViewController.h"

class ProgressController : public EventListeningBehaviour, public ISubViewController {
public:
    virtual Game::ProgressControllerType Type() const = 0;
    virtual void Initialize(std::shared_ptr<Game::Match> ofMatch) = 0;

    void Show(std::any const&) override {
        if (!std::exchange(shownBefore, true)) OnFirstShown();
    }
    virtual void OnShownAfterQuestion() = 0;
    virtual void OnShownAfterQuestionBeforeGameOver() = 0;
    virtual void HandlePowerupUsageRequest(Game::PowerupUseRequest const& request) = 0;

    // In seconds.
    virtual float DelayBeforeTransitionToResultsAtGameEnd() const = 0;

protected:
    virtual void OnFirstShown() = 0;

private:
    bool shownBefore = false;
};
