// Tells on the ladder what the last question has changed: both players react, the race is decided, boxes are won, the
// avatars climb. A turn that the mini store interrupts goes on when the ladder returns.
#pragma once
#include "core/flow/ActionQueue.h"
#include "match/BasePvPMode.h"
#include "match/screens/ladder/ProgressController.h"
#include "match/versus/LadderTurn.h"

class PvPProgressView;

class PvPProgressController : public ProgressController {
public:
    static constexpr float VIEW_ACTIVE_TIMEOUT = 3;
    static constexpr float DELAY_BEFORE_SHOW_TAP_TO_CONTINUE = 0.15f;

    Game::ProgressControllerType Type() const override { return Game::ProgressControllerType::PvP; }
    void Initialize(std::shared_ptr<Game::Match> ofMatch) override;

    void Show(std::any const& data) override;
    void Hide() override;
    std::string GetLoggingName() const override { return "money_ladder"; }

    // Both entries run the same turn. The flag leaves out the early tap and the closing wait when
    // the game is over.
    void OnShownAfterQuestion() override { AfterQuestion(false); }
    void OnShownAfterQuestionBeforeGameOver() override { AfterQuestion(true); }
    void HandlePowerupUsageRequest(Game::PowerupUseRequest const& request) override;
    // Read after the turn, so the skip flag has to survive until the next ResetViewState. A player
    // who skipped waits 0.25 seconds instead of 2.
    float DelayBeforeTransitionToResultsAtGameEnd() const override { return pvpResultUXWasSkippedThisTurn ? 0.25f : 2; }

private:
    friend struct Describe<PvPProgressController>;
    using Turn = Game::LadderTurn;

    Game::BasePvPMode const& Mode() const;
    // Index counts from zero: of 12 questions, the last has index 11.
    bool OnLastQuestion() const { return match->Question().Index == match->TotalQuestions() - 1; }
    bool EligibleToSkipPvPResultUX() const;

    void OnFirstShown() override;
    void AfterQuestion(bool gameOver);
    void EnqueueOpening(SkippableActionQueue& queue, bool gameOver);
    void EnqueueResults(SkippableActionQueue& queue, Turn const& turn);
    void EnqueueNewTurn(SkippableActionQueue& queue, Turn const& turn);
    void ResetViewState(bool gameOver);

    void ShowPreviousQuestionResults(Turn const& turn, Callback onComplete);
    void SkipPreviousQuestionResults(Turn const& turn);
    void TransitionToClimbPhase(Turn const& turn);
    void ShowPvPPhaseResult(Turn const& turn, bool skip, Callback onComplete);
    void ShowEarnedBox(Turn const& turn, Callback onComplete);
    void ShowReachedBox(Turn const& turn, Callback onComplete);
    void ShowInterstitialIfDue();

    void AnimationComplete(bool gameOver, Callback onComplete);
    void WaitForTap(Callback onComplete);
    void HearEarlyTap();
    void CompleteTurn();

    Ref<PvPProgressView> view;

    std::shared_ptr<Game::Match> match;
    // Kept beyond AfterQuestion so that a tap can still reach the running queue and skip to its
    // checkpoint.
    SkippableActionQueue turnQueue;
    // Holds one callback at a time, parked by ShowReachedBox or CompleteTurn. Show takes it out
    // and runs it, as does the end of the box animation.
    Callback resumeWhenShown;
    // Set by the phase event, cleared by the next AfterQuestion.
    bool unhandledNewPhase = false;
    // Goes up with each use that secures a new rung, and helps decide whether the milestone maker
    // is offered again.
    int milestoneMakerUsesThisMatch = 0;
    bool pvpResultUXWasSkippedThisTurn = false;
    // Set when a box with an active ad milestone is won. It is not among the flags cleared at the
    // start of a turn.
    bool shouldShowInterstitial = false;
    bool interstitialShownThisTurn = false;
    bool tappedEarly = false; // the player has seen enough before the ladder has come to rest
    // This and the silver flag tell ShowAd which boxes were won since the last ad; both are
    // cleared as they are passed on.
    bool bronzeGiftboxMilestoneAchieved = false;
    bool silverGiftboxMilestoneAchieved = false;
};
