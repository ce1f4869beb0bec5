/*
 * Runs the ladder screen of a PvP match as a queue of steps, in which a waiting step calls its
 * resume callback to let the next one start. After a question, AfterQuestion builds a LadderTurn
 * from the match and queues the opening, the results, the move to the new rung, a possible ad and
 * the closing wait. CompleteTurn then sends ProgressComplete. Flags carry facts between these
 * steps, so their order matters. A callback parked in resumeWhenShown lets a turn go on when Show
 * is called again.
 */
#include "match/screens/ladder/PvPProgressController.h"

#include "app/Quizora.h"
#include "core/Torvick.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/MatchKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/giftboxes/records/GiftBox.h"
#include "events/streaks/GiftboxStreakMatch.h"
#include "lobby/goals/challenges/screens/MiniChallengeProgressWidget.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/payout/RewardSupplierHelper.h"
#include "match/screens/GameSceneTopBarConfigurer.h"
#include "match/screens/ladder/PvPProgressView.h"
#include "match/screens/versus/PvPProgressViewAnimationDispatcher.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "shop/ads/MoneyLadderInterstitialAdsController.h"
#include "shop/store/StorePurchaseData.h"
#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<PvPProgressController> {
    static constexpr std::string_view name = "PvPProgressController";
    static constexpr FieldList fields{Member<&PvPProgressController::view>};
};
template struct Registered<PvPProgressController>;

using TopBarState = GameSceneTopBarConfigurer::ViewState;
using PvPResult = Game::BasePvPMode::MatchResult;

// True when a tutorial step has begun; its end runs the callback.
static bool TutorialTakesOver(Model::FTUE::Trigger trigger, int value, Callback const& onComplete) {
    // On false nothing has been registered, so the caller must run the callback itself or its
    // queue stands still.
    if (!FTUEManager::Trigger(trigger, *Quizora::User, value)) return false;
    FTUEManager::SetOnComplete(onComplete);
    return true;
}

// Wraps a tutorial trigger as a queue step: the queue waits for the tutorial if one begins and
// otherwise goes on at once.
static auto TutorialStep(Model::FTUE::Trigger trigger, int value) {
    return [=](Callback resume) {
        if (!TutorialTakesOver(trigger, value, resume)) resume();
    };
}

void PvPProgressController::Initialize(std::shared_ptr<Game::Match> ofMatch) {
    match = std::move(ofMatch);
    // The phase changes while the ladder may be out of sight, so the change is only noted here;
    // the next AfterQuestion takes the note and clears it.
    Listen(EventKeys::PvPPhaseChange, [this] { unhandledNewPhase = true; });
    Listen(EventKeys::StorePurchaseSuccess, [this](auto const&) { view->RefreshPowerupButtons(); });
    Listen(EventKeys::MiniChallengeProgressWidgetUpdatedOnQuestionView,
           [this] { view->MiniChallengeWidget().Initialize(Mode()); });
    view->Initialize(match);
    if (Mode().Streak) Mode().Streak->BeginGame();
}

Game::BasePvPMode const& PvPProgressController::Mode() const {
    // A cast to a reference throws std::bad_cast for any other kind of mode, so this controller
    // can only serve a PvP match.
    return dynamic_cast<Game::BasePvPMode const&>(match->Mode());
}

void PvPProgressController::Show(std::any const& data) {
    view->Show();
    ProgressController::Show(data);
    // The view is shown first because the parked callback may be CompleteTurn, which checks that
    // it is displayed. The slot is emptied before the call, so a callback that parks itself again
    // is not lost.
    SafeInvoke(std::exchange(resumeWhenShown, {}));
}

void PvPProgressController::Hide() { view->Hide(); }

// The turns.

void PvPProgressController::OnFirstShown() {
    ResetViewState(false);
    view->ShowOpeningHeadline();
    ActionQueue queue(*this);
    queue.Enqueue(TutorialStep(Model::FTUE::Trigger::EnterRound, FTUEManager::ANY_VALUE));
    // The rungs have their places once they are laid out.
    queue.Enqueue([this](Callback resume) { Waiting::AtFrameEnd(*this, 1, resume); });
    queue.Enqueue([this](Callback resume) {
        view->UpdateForNewTurn(0, true, false);
        view->PlayTierUpdateAnimations(0, false, -1, false, resume);
    });
    queue.Enqueue([this](Callback resume) { AnimationComplete(false, resume); });
    queue.EnqueueImmediateConsuming([this] { CompleteTurn(); });
    queue.Start();
}

void PvPProgressController::AfterQuestion(bool gameOver) {
    // The exchange uses up the phase change, so it counts for one turn only, even if the
    // streamlined ladder then shows nothing.
    Turn const turn(match->Logic(), Mode(), std::exchange(unhandledNewPhase, false), gameOver);
    bool const streamlined = Mode().StreamlinedMoneyLadderEnabled();

    SkippableActionQueue queue(*this);
    // Steps are still added to the local queue after this copy, and a tap later skips through the
    // member. Both handles therefore have to stand for the same queue.
    turnQueue = queue;
    EnqueueOpening(queue, gameOver);
    // A streamlined turn not worth showing has just the opening and CompleteTurn: no results, no
    // ad and no wait for a tap.
    if (!streamlined || turn.IsWorthShowing()) {
        // Turns passed over by the streamlined ladder never reached UpdateForNewTurn, so the tiers
        // are first brought up to the question just answered.
        if (streamlined) view->UpdateTiersForNewTurn(turn.Index, true, false);
        view->ShowHeadline(turn);
        EnqueueResults(queue, turn);
        EnqueueNewTurn(queue, turn);
        // The ad comes before AnimationComplete, which reads interstitialShownThisTurn to choose
        // between a tap and a timer.
        queue.EnqueueImmediateConsuming([this] { ShowInterstitialIfDue(); });
        queue.Enqueue([=, this](Callback resume) { AnimationComplete(gameOver, resume); });
    }
    queue.EnqueueImmediateConsuming([this] { CompleteTurn(); });
    queue.Start();
}

void PvPProgressController::EnqueueOpening(SkippableActionQueue& queue, bool gameOver) {
    queue.EnqueueImmediateConsuming([=, this] { ResetViewState(gameOver); });
    // The resume callback travels with the event, so the queue waits here until it is called.
    if (ABTests::IsActive(ABTests::MINI_STORE))
        queue.Enqueue([](Callback resume) { EventManager::Trigger(EventKeys::FlushQueuedShowMiniStore, resume); });
    // Later steps animate the view, so they are held back until it is displayed;
    // VIEW_ACTIVE_TIMEOUT limits the wait.
    queue.Enqueue([this](Callback resume) {
        BehaviourExtensions::WaitUntil(
            *this, [this] { return view->IsDisplayed(); }, resume, VIEW_ACTIVE_TIMEOUT);
    });
}

void PvPProgressController::ResetViewState(bool gameOver) {
    GameSceneTopBarConfigurer::ConfigureTopBarForViewState(OnLastQuestion() ? TopBarState::ProgressInitialLastQuestion
                                                                            : TopBarState::ProgressInitial);
    // These three belong to one turn. The flags for a due ad and for the boxes are left alone, as
    // they may have to outlast it.
    pvpResultUXWasSkippedThisTurn = false;
    interstitialShownThisTurn = false;
    tappedEarly = false;
    view->ResetState(match->Question().Index, gameOver);
}

// Only notes the tap. WaitForTap reads the note once the animations are over, and then needs no
// prompt.
void PvPProgressController::HearEarlyTap() {
    view->EnableClickAnywhereOverlayWithOneTimeAction([this] { tappedEarly = true; });
}

// All three must hold: an animator that can skip, the setting, and the level. A player exactly at
// the minimum level qualifies.
bool PvPProgressController::EligibleToSkipPvPResultUX() const {
    return view->Results().AnimatorSupportsSkippablePvPResultUX() &&
           SettingsStore::GetBool(Model::Settings::ALLOW_SKIP_ROUND_ANIMATIONS) &&
           Quizora::User->Level >= SettingsStore::GetInt(Model::Settings::MIN_SKIP_ANIMATION_LEVEL);
}

// Only the turn that decides the race can be skipped, and only this part of it.
void PvPProgressController::EnqueueResults(SkippableActionQueue& queue, Turn const& turn) {
    // A new phase alone is not enough; the match must now be in the climb. Any other new phase is
    // logged, and the turn goes on without the steps for a decided race.
    bool const raceDecided = turn.NewPhase && Mode().Phase() == Game::PvPModePhase::Climb;
    if (turn.NewPhase && !raceDecided)
        Com::Tarv::Utilities::Log::Exception(
            "PvPProgressController",
            "No PvPProgressController handler for mid-game transition to Versus phase is defined.");

    if (raceDecided && EligibleToSkipPvPResultUX())
        queue.EnqueueImmediateConsuming([this] {
            // The overlay is armed by a step of the queue, not while the queue is built, so a tap
            // during the opening cannot skip anything.
            view->EnableClickAnywhereOverlayWithOneTimeAction([this] {
                pvpResultUXWasSkippedThisTurn = true;
                turnQueue.SkipToNextCheckpoint();
            });
        });
    // The second function stands in for the first on a skip. It gets no callback, because the skip
    // itself moves the queue on.
    queue.Enqueue([=, this](Callback resume) { ShowPreviousQuestionResults(turn, resume); },
                  [=, this] { SkipPreviousQuestionResults(turn); });
    if (raceDecided) {
        // Comes before the phase result, so that the tiers already show the climb when the boxes
        // on them are animated.
        queue.EnqueueImmediateConsuming([=, this] { TransitionToClimbPhase(turn); });
        queue.Enqueue([=, this](Callback resume) { ShowPvPPhaseResult(turn, false, resume); },
                      [=, this] { ShowPvPPhaseResult(turn, true, {}); });
    }
    // Takes away the skip action before the same overlay is armed again for the early tap. Without
    // this step, a tap after the results would still ask for a skip.
    queue.EnqueueImmediateConsuming([this] { view->DisableClickAnywhereOverlay(); });
    queue.EnqueueSkipCheckpoint();
    // No early tap is heard at the end of the game, where nothing waits for one, nor while the
    // milestone maker is on offer.
    if (!turn.GameOver && !OffersMilestoneMaker(turn, Mode(), milestoneMakerUsesThisMatch))
        queue.EnqueueImmediateConsuming([this] { HearEarlyTap(); });
    queue.EnqueueDelay(*this, 0.05f);
    // Queued behind the checkpoint, so skipping the results does not skip the tutorial.
    if (raceDecided)
        queue.Enqueue(TutorialStep(Model::FTUE::Trigger::PvPPhaseWin, PlayerStats::GetUserInstance()->GameCount));
}

void PvPProgressController::EnqueueNewTurn(SkippableActionQueue& queue, Turn const& turn) {
    queue.EnqueueImmediateConsuming(
        [=, this] { view->UpdateForNewTurn(turn.NewTier, turn.UserProgressesToNextQuestion(), turn.GameOver); });
    // The box just earned is shown before the avatars climb, and the box on the new rung after
    // they have arrived. The first looks at turn.Index, the second at turn.NewTier.
    queue.Enqueue([=, this](Callback resume) { ShowEarnedBox(turn, resume); });
    queue.Enqueue([this](Callback resume) { view->MiniChallengeWidget().AnimateToNewProgress(Mode(), resume); },
                  [this] { view->MiniChallengeWidget().Initialize(Mode()); });
    queue.Enqueue([=, this](Callback resume) {
        // The offer is worked out again when the step runs, since milestoneMakerUsesThisMatch may
        // have grown since the queue was built.
        view->PlayTierUpdateAnimations(turn.NewTier, turn.GameOver, turn.NewMilestoneIndex,
                                       OffersMilestoneMaker(turn, Mode(), milestoneMakerUsesThisMatch), resume);
    });
    queue.Enqueue([=, this](Callback resume) { ShowReachedBox(turn, resume); });
}

// What a turn shows.

void PvPProgressController::ShowPreviousQuestionResults(Turn const& turn, Callback onComplete) {
    using enum Game::QuestionOutcome;
    // Each case has to hand on or run onComplete, or the queue stops here. There is no default, so
    // a new outcome needs a case of its own.
    switch (turn.Outcome) {
    case None: return onComplete();
    case BothCorrect: return view->ShowPrevQuestionResultBothCorrect(turn.Index, onComplete);
    case BothWrong: return view->ShowPrevQuestionResultBothWrong(turn.Index, onComplete);
    case OpponentLostPvP: return view->ShowPrevQuestionResultOpponentLostPvP(turn.Index, onComplete);
    case PlayerLostPvP: return view->ShowPrevQuestionResultPlayerLostPvP(turn.Index, turn.SafeIndex, onComplete);
    case PlayerClimbProgress: return view->ShowPrevQuestionResultPlayerClimbProgress(turn.Index, onComplete);
    case PlayerLostClimb: return view->ShowPrevQuestionResultPlayerLostClimb(turn.SafeIndex, turn.Index, onComplete);
    case WalkAway: return view->ShowPrevQuestionResultWalkAway(turn.Index, onComplete);
    }
}

// The other outcomes belong to the climb, which is never skipped.
void PvPProgressController::SkipPreviousQuestionResults(Turn const& turn) {
    using enum Game::QuestionOutcome;
    if (turn.Outcome == BothCorrect) view->SkipPrevQuestionResultBothCorrect();
    if (turn.Outcome == BothWrong) view->SkipPrevQuestionResultBothWrong();
    if (turn.Outcome == OpponentLostPvP) view->SkipPrevQuestionResultOpponentLostPvP();
    if (turn.Outcome == PlayerLostPvP) view->SkipPrevQuestionResultPlayerLostPvP(turn.SafeIndex);
}

void PvPProgressController::TransitionToClimbPhase(Turn const& turn) {
    SoundManager::SetMusic("QuestionMusicTier2");
    // The music changes for every result, but a loss or a tie leaves the tiers as they are and
    // makes no ad due.
    if (Mode().Result() == PvPResult::VersusLoss || Mode().Result() == PvPResult::VersusTie) return;
    shouldShowInterstitial = MoneyLadderInterstitialAdsController::BronzeGiftboxMilestoneActive();
    bronzeGiftboxMilestoneAchieved = true;
    view->UpdateTiersAfterPhaseChange(turn.LastCorrectIndex);
}

void PvPProgressController::ShowPvPPhaseResult(Turn const& turn, bool skip, Callback onComplete) {
    using namespace Game::RewardSupplierHelper;
    PvPProgressViewAnimationDispatcher& results = view->Results();
    int const last = turn.LastCorrectIndex;
    std::string const earned = GetPvPGiftBoxReward(Mode().Result(), last, Mode().TierInfos());

    // None means that the match has no final result yet: the race is won and the climb lies ahead.
    switch (Mode().Result()) {
    case PvPResult::None:
        // With TopIndex 9 and the last correct answer on 8, the boxes come from rungs 7 and 9.
        // With the last correct answer on 5, they come from the middle box's rung and rung 9.
        if (last + 1 == turn.TopIndex)
            return results.ShowVersusWinOnSecondLastQuestion(earned, view->BoxOn(last - 1), view->BoxOn(last + 1), skip,
                                                             onComplete);
        return results.ShowVersusWin(earned, view->BoxOn(turn.MiddleBoxIndex), view->BoxOn(turn.TopIndex), skip,
                                     onComplete);
    case PvPResult::VersusWinOnLastQuestion:
        return results.ShowVersusWinOnLastQuestion(earned, view->BoxOn(last - 2), view->BoxOn(last - 1), skip,
                                                   onComplete);
    case PvPResult::VersusCorrectTieOnLastQuestion:
    case PvPResult::VersusTie: return results.ShowVersusTie(earned, skip, onComplete);
    case PvPResult::VersusLoss:
        return results.ShowVersusLoss(GetPvPOpponentGiftBoxReward(Mode().Result(), last, Mode().TierInfos()), skip,
                                      onComplete);
    case PvPResult::ClimbWin:
    // These results belong to the climb, so there is nothing to show. A skip passes an empty
    // callback, hence SafeInvoke.
    case PvPResult::ClimbLoss: SafeInvoke(onComplete);
    }
}

void PvPProgressController::ShowEarnedBox(Turn const& turn, Callback onComplete) {
    if (turn.EarnedBox == Turn::Box::None) return onComplete();
    BoxOnRung const box = view->BoxOn(turn.Index);
    IPvPProgressViewAnimator& animator = view->Results().AnimatorToUseForClimbPhaseReachBoxUX();
    // Returns before the flags below are set, so the top box makes no ad due.
    if (turn.EarnedBox == Turn::Box::Top)
        return animator.ShowEarnTopBoxAfterQuestionClimbPhase(*box.Holder, onComplete);

    // ShowInterstitialIfDue is queued later in the same turn and picks this up.
    shouldShowInterstitial = MoneyLadderInterstitialAdsController::SilverGiftboxMilestoneActive();
    silverGiftboxMilestoneAchieved = true;
    animator.ShowEarnMiddleBoxAfterQuestionClimbPhase(*box.Holder, GiftBoxStore::Get(box.Reference)->Name(),
                                                      onComplete);
}

void PvPProgressController::ShowReachedBox(Turn const& turn, Callback onComplete) {
    if (turn.ReachedBox == Turn::Box::None) return onComplete();
    // The milestone maker is on offer by now, and its way to the store would end the bounce for good.
    resumeWhenShown = std::move(onComplete);
    // Two ways lead on: the end of the bounce, or Show after a visit to the store. Whichever comes
    // first empties the slot, so the queue resumes once. WhileAlive ties the callback to this
    // controller's life.
    view->Results().AnimatorToUseForClimbPhaseReachBoxUX().ShowReachBoxBeforeQuestionClimbPhase(
        *view->BoxOn(turn.NewTier).Holder,
        WhileAlive(*this, [this] { SafeInvoke(std::exchange(resumeWhenShown, {})); }));
}

void PvPProgressController::ShowInterstitialIfDue() {
    // With ads off, the first test ends the line and shouldShowInterstitial keeps its value.
    // Otherwise the exchange clears it, so one request gives one ad.
    if (!MoneyLadderInterstitialAdsController::AdsEnabled() || !std::exchange(shouldShowInterstitial, false)) return;
    // Box flags wait until an ad is shown. If the bronze box made none due and the silver one
    // does, both arguments are true.
    MoneyLadderInterstitialAdsController::ShowAd(std::exchange(bronzeGiftboxMilestoneAchieved, false),
                                                 std::exchange(silverGiftboxMilestoneAchieved, false));
    interstitialShownThisTurn = true;
}

// The end of a turn.

void PvPProgressController::AnimationComplete(bool gameOver, Callback onComplete) {
    // The way to the results would close a shop.
    if (!gameOver)
        GameSceneTopBarConfigurer::ConfigureTopBarForViewState(
            OnLastQuestion() ? TopBarState::ProgressAfterAnimationLastQuestion : TopBarState::ProgressAfterAnimation);
    int const milestone = match->Question().TierInfo->GetMilestoneIndex(Mode().TierInfos());
    // The tutorial takes over onComplete, so its end finishes this step directly, with neither tap
    // nor timer.
    if (milestone >= 1 && TutorialTakesOver(Model::FTUE::Trigger::MilestoneReached, milestone, onComplete)) return;
    // At the end of the game there is no wait here.
    if (gameOver) return onComplete();

    // Any one of these three replaces the timed wait with a tap.
    if (interstitialShownThisTurn || SettingsStore::GetBool(Model::Settings::USE_TAP_TO_CONTINUE_IN_PROGRESS_VIEW) ||
        ABTests::IsActive(ABTests::MINI_STORE))
        return WaitForTap(onComplete);
    Waiting::After(*this, SettingsStore::GetFloat(Model::Settings::PROGRESS_VIEW_TIME), onComplete);
}

void PvPProgressController::WaitForTap(Callback onComplete) {
    // After an ad, a tap means the ad.
    if (std::exchange(tappedEarly, false) && !interstitialShownThisTurn) return onComplete();
    Waiting::After(*this, DELAY_BEFORE_SHOW_TAP_TO_CONTINUE, [=, this] {
        view->ShowTapToContinueGraphic();
        // The overlay is armed only after the prompt is up, and its action works once, so
        // onComplete runs once.
        view->EnableClickAnywhereOverlayWithOneTimeAction([=, this] {
            view->HideTapToContinueGraphic();
            onComplete();
        });
    });
}

// No question begins behind the mini store.
void PvPProgressController::CompleteTurn() {
    if (view->IsDisplayed()) return EventManager::Trigger(EventKeys::ProgressComplete);
    // Parks itself for the next Show, and checks again then, as the view must be displayed before
    // the event goes out.
    resumeWhenShown = [this] { CompleteTurn(); };
}

void PvPProgressController::HandlePowerupUsageRequest(Game::PowerupUseRequest const& request) {
    auto const outcome = match->UsePowerUp(request);
    // A refused request changes nothing but the buttons, which are refreshed.
    if (!outcome) return view->RefreshPowerupButtons();
    if (outcome->NewSafeRung) {
        // Counted before the animation, so an offer worked out from here on takes this use into
        // account. The animation gets an empty callback because no step waits for it.
        ++milestoneMakerUsesThisMatch;
        view->PlayMilestoneReachedAnimation(*outcome->NewSafeRung, true, {});
    }
    view->OnPowerupUsed();
}
