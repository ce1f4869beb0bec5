/*
 * Stands between the match, which decides, and the view and dialogs, which show. Taps, timeouts
 * and power-ups arrive as events; each is put to the match first, and the screen changes according
 * to its answer or state. An answer or timeout ends either in the result or, in the TryAgain
 * state, in an offer of a second chance, which leads back to the running question or on to the
 * result. The timer is paused when a question closes and resumed only while the match is asking.
 */
#include "match/screens/question/QuestionController.h"

#include "app/Quizora.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/MatchKeys.h"
#include "core/flow/keys/UtilitiesEventKeys.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/experts/screens/picker/ExpertAnswerModal.h"
#include "lobby/experts/screens/picker/UseExpertModal.h"
#include "lobby/goals/challenges/screens/MiniChallengeProgressWidget.h"
#include "lobby/stages/records/Stage.h"
#include "lobby/tutorial/FTUEManager.h"
#include "lobby/tutorial/TutorialReports.h"
#include "match/MatchReports.h"
#include "match/powerups/TryAgainLifelineModalData.h"
#include "match/screens/GameModals.h"
#include "match/screens/GameSceneTopBarConfigurer.h"
#include "match/screens/question/QuestionTimer.h"
#include "match/screens/question/QuestionView.h"
#include "player/PlayerStats.h"
#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"

using MatchState = Game::Match::States;

void QuestionController::Initialize(GameModals& modals, std::shared_ptr<Game::Match> ofMatch) {
    gameModals = modals;
    match = std::move(ofMatch);
    ListenToQuestion();
    view->Initialize(match, [this](ReportQuestionModalData const& data) { gameModals->ShowReportButtonModal(data); });
    // Nudges are reconsidered each time the timer reports a change of seconds, since eligibility
    // depends on the time and the question.
    view->Timer().SecondsChanged.Add(*this, [this](int seconds) {
        view->ShowNudges(match->Nudges().NudgeEligiblePowerUps(seconds, match->Question().Index));
    });
}

void QuestionController::ListenToQuestion() {
    Listen(EventKeys::QuestionComplete, [this] { StopNudgeInProgressPowerUps(); });
    Listen(EventKeys::QuestionUseExpert, [this](auto const& response) { UseExpert(*response); });
    Listen(EventKeys::QuestionUseExtraLifeLifeline, [this](auto const& data) { UseExtraLifeLifeline(data); });
    // Goes straight to UseLifeline, while an extra life is logged on the way there.
    Listen(EventKeys::QuestionUseJumpQuestionLifeline, [this](auto const& data) { UseLifeline(data); });
    Listen(EventKeys::QuestionAnswer, [this](auto const& answer) { OnQuestionClick(*answer); });
    Listen(EventKeys::QuestionTimeOut, [this] { OnTimeOut(); });
    Listen(EventKeys::QuestionWalkAway, [this] { OnWalkAway(); });
    Listen(UtilitiesEventKeys::ServerTimeStateChange, [this](TimeSpan delta) {
        if (view->IsDisplayed()) view->Timer().FollowClock(delta);
    });
}

void QuestionController::Show(std::any const&) {
    GameSceneTopBarConfigurer::ConfigureTopBarForViewState(GameSceneTopBarConfigurer::ViewState::Question);
    view->Show();
    // Back from the store: hiding has ended the animations, and there may be more to spend.
    if (match->State() == MatchState::Decided) return view->ShowResult();
    // The match still waits for a decision on the retry, so the wrong choice is marked again.
    if (match->State() == MatchState::TryAgain) view->ShowMiss();
    view->RefreshControls();
}

void QuestionController::Hide() { view->Hide(); }

Callback QuestionController::ResumeTimerAction() {
    // The callback may be kept until a tutorial ends. By then the controller may be gone or the
    // question closed, and in both cases the timer must not start.
    return WhileAlive(*this, [this] {
        if (match->State() == MatchState::Asking) view->Timer().ResumeTimer();
    });
}

void QuestionController::TriggerTutorial() {
    using enum Model::FTUE::Trigger;
    int const index = match->Question().Index;
    bool explains = FTUEManager::Trigger(QuestionReached, *Quizora::User, index + 1);
    // The compound assignment runs this trigger even when the first has already explained
    // something; a short-circuiting "or" would skip it.
    if (IModeExtensions::UnsafeQuestionReachedAfterMilestone(match->Mode(), index))
        explains |= FTUEManager::Trigger(UnsafeQuestionReached, *Quizora::User, index + 1);
    if (!explains) return;
    // Reading the explanation costs no time: the clock stands until the tutorial is done.
    view->Timer().PauseTimer();
    FTUEManager::SetOnComplete(ResumeTimerAction());
}

// The end of a question.

void QuestionController::OnQuestionClick(Model::Answer const& answer) {
    auto const& offered = match->Question().Answers;
    // The event carries a copy, so the answer is found again by its content. Two answers alike in
    // text and correctness resolve to the first, and a copy that matches none gives an index one
    // past the last.
    auto const place = std::ranges::find_if(offered, [&](Model::Answer const& other) {
        return other.Text == answer.Text && other.Correct == answer.Correct;
    });
    if (!match->Answer(static_cast<int>(place - offered.begin()))) return;
    // Comes before the routine, so the clock does not run on during the held breath.
    CloseQuestion();
    StartRoutine(RevealAnswer());
}

// The choice stands for a held breath before it is judged, and a miss is seen before a dialog covers it.
Routine QuestionController::RevealAnswer() {
    constexpr float heldBreathSeconds = 0.4f;
    constexpr float missSeconds = 0.55f;
    // A result follows after 0.4 seconds, but the offer of a second chance only after 0.4 + 0.55 =
    // 0.95 seconds.
    co_await Seconds(heldBreathSeconds);
    SoundManager::PlaySound(SoundOfAnswer());
    if (match->State() == MatchState::TryAgain) {
        view->ShowMiss();
        co_await Seconds(missSeconds);
    }
    ShowTryAgainLifelineModalOrResult();
}

std::string_view QuestionController::SoundOfAnswer() const {
    if (!match->Question().ResultCorrect()) return "WrongAnswer";
    // Counts the current question too. In a match of 15, index 14 gives 1 and index 13 gives 2,
    // which share the grandest sound; index 12 gives 3 and index 11 gives 4.
    int const rungsLeft = match->TotalQuestions() - match->Question().Index;
    if (rungsLeft <= 2) return "CorrectAnswer_500K";
    if (rungsLeft == 3) return "CorrectAnswer_250K";
    return rungsLeft == 4 ? "CorrectAnswer_100K" : "CorrectAnswer";
}

void QuestionController::OnTimeOut() {
    // False means the match did not accept the timeout, and then nothing on screen may change.
    if (!match->TimeOut()) return;
    SoundManager::PlaySound(SoundOfAnswer());
    CloseQuestion();
    ShowTryAgainLifelineModalOrResult();
    // Stopped directly here, without waiting for the QuestionComplete event.
    StopNudgeInProgressPowerUps();
}

void QuestionController::OnWalkAway() {
    if (!match->WalkAway()) return;
    SoundManager::PlaySound("walk-away");
    view->ShowResult();
}

void QuestionController::CloseQuestion() {
    view->Timer().PauseTimer();
    view->RefreshControls();
}

// The second chance.

void QuestionController::ShowTryAgainLifelineModalOrResult() {
    using enum TryAgainLifelineModalData::TriggerTypes;
    // Both an answer and a timeout end here, and the state alone decides between result and offer.
    if (match->State() != MatchState::TryAgain) return view->ShowResult();

    Game::LifelineOffer const offer = match->Lifelines();
    // Dialogs still open from the question are closed before the offer appears.
    gameModals->CloseAll();
    EventManager::Trigger(
        EventKeys::ShowTryAgainLifelineModal,
        {.QuestionIndex = match->Question().Index,
         .ExtraLifeEnabled = offer.ExtraLife,
         .JumpQuestionEnabled = offer.JumpQuestion,
         .PowerUpTracker = &match->Tracker(),
         .Free = offer.Free,
         .TriggerType = offer.AfterTimeOut ? Timeout : Incorrect,
         .CancelCallback = [this] { ShowQuestionResult(); },
         .OnUseCallback = [this](LifelineUseData const&) { OnCloseTryAgainLifelineModalAfterUse(); }});
    if (offer.Free) FTUEManager::Trigger(Model::FTUE::Trigger::IncorrectAnswerInSafeZone, *Quizora::User);
}

void QuestionController::UseExtraLifeLifeline(LifelineUseData const& data) {
    bool const success = data.UseStatus == LifelineUseData::UseStatuses::Success;
    // Any status but Success is logged as a redirect, and UseLifeline then drops it.
    QuizoraLogger::ExtraLifeButtonClick(match->Question().Index, success ? "Success" : "Redirect", data.UseType);
    UseLifeline(data);
}

void QuestionController::UseLifeline(LifelineUseData const& data) {
    if (data.UseStatus != LifelineUseData::UseStatuses::Success) return;
    // Taken before the request goes out, so this use is added by hand: after one earlier retry on
    // the question it is 2.
    int const usesThisQuestion = match->NumTryAgainPowerupsUsedThisQuestion() + 1;
    EventManager::Trigger(EventKeys::PowerupUseRequested, {.Powerup = data.Powerup, .Free = data.Free});
    if (data.Free)
        QuizoraLogger::FTUELogger::FTUEIncorrectFreeContinue(usesThisQuestion,
                                                             match->NumTryAgainPowerupsUsedThisMatch());
}

void QuestionController::OnCloseTryAgainLifelineModalAfterUse() {
    // The match has refused the lifeline, and nothing was paid.
    if (match->State() == MatchState::TryAgain) return ShowQuestionResult();

    // The retry starts from a reset clock. It resumes at once, or after all tutorials are complete
    // if one explains the retry.
    view->Timer().ResetTimer();
    Callback const resumeTimer = ResumeTimerAction();
    TutorialExplainsRetry() ? FTUEManager::SetOnAllComplete(resumeTimer) : resumeTimer();
}

// Not a plain query: the last line starts the tutorial, so the conditions that rule it out have to
// come first. From the second game on, a usable expert is required; in the first game that check
// is skipped.
bool QuestionController::TutorialExplainsRetry() {
    int const games = PlayerStats::GetUserInstance()->GameCount;
    if (!match->Question().InSafeZone()) return false;
    if (games > 0 && !PlayerExpertStore::Find(&Model::PlayerExpert::CanUse)) return false;
    return FTUEManager::Trigger(Model::FTUE::Trigger::RetryInSafeZone, *Quizora::User, games + 1, true);
}

void QuestionController::ShowQuestionResult() {
    // The result appears only if the match accepts the refusal.
    if (match->DeclineLifelines()) view->ShowResult();
}

// Power-ups.

void QuestionController::HandlePowerupUsageRequest(Game::PowerupUseRequest const& request) {
    if (!match->MayUse(*request.Powerup)) return;
    // An expert has to be chosen first, so nothing is used yet. The choice comes back as an event
    // and ends in UseExpert.
    if (request.Powerup->Reference == ItemStore::POWERUP_EXPERT_ITEM) return ShowUseExpertModal();

    auto const outcome = match->UsePowerUp(request);
    // No outcome means the match refused. The controls are refreshed so that they show its real
    // state again.
    if (!outcome) {
        SoundManager::PlaySound("error");
        return view->RefreshControls();
    }
    ShowPowerupEffect(*outcome);
    OnQuestionPowerupUsed(*outcome);
}

// Works from what the outcome contains, not from which power-up was used, so one outcome can have
// several effects.
void QuestionController::ShowPowerupEffect(Game::PowerUpOutcome const& outcome) {
    // Marks of an earlier miss are cleared before the new effects are drawn.
    view->ResetWrongAnswers();
    view->HideAnswers(outcome.RemovedAnswers);
    if (!outcome.CrowdShares.empty()) {
        view->ShowPercentages(outcome.CrowdShares);
        gameModals->ShowAskCrowdModal(outcome.CrowdShares, match->Question().Answers, view->Timer());
    }
    // The call is virtual, so a derived controller also brings its own parts, such as the
    // milestone, up to date.
    if (outcome.QuestionSwapped) UpdateForNewQuestion(true);
    // A power-up can settle the match by itself, and then no answer follows to bring up the
    // result.
    if (match->State() == MatchState::Decided) view->ShowResult();
}

void QuestionController::ShowUseExpertModal() {
    gameModals->Show<UseExpertModal>(UseExpertModal::Data(PlayerExpertStore::All(), match->Question(),
                                                          match->TotalQuestions(), match->Mode().Stage()->Reference,
                                                          view->Timer()));
}

void QuestionController::UseExpert(Game::PowerUps::ExpertResponse const& response) {
    auto const outcome = match->UseExpert(response);
    if (!outcome) return view->RefreshControls();

    // Only a CORRECT response pins the expert to an answer, the first he names, so the list must
    // not be empty then. For other types he is seen in the dialog alone.
    if (response.Type == Game::PowerUps::ExpertResponseType::CORRECT)
        view->ShowExpertOnAnswer(response.Expert->Expert(), outcome->ExpertAnswers.front());
    view->HideAnswers(outcome->RemovedAnswers);
    gameModals->Show<ExpertAnswerModal>(ExpertAnswerModal::Data{response.Expert, outcome->ExpertAnswers, response.Type,
                                                                match->Question().Answers, view->Timer()});
    OnQuestionPowerupUsed(*outcome);
}

void QuestionController::OnQuestionPowerupUsed(Game::PowerUpOutcome const& outcome) {
    view->OnUsePowerup(*outcome.Used.PowerUp);
    // What follows concerns the mini challenge, and a match without one is done here.
    if (!match->Mode().GameMiniChallenge()) return;
    view->MiniChallengeWidget().AnimateToNewProgress(match->Mode());
    EventManager::Trigger(EventKeys::MiniChallengeProgressWidgetUpdatedOnQuestionView);
}

void QuestionController::StopNudgeInProgressPowerUps() {
    // Takes the same way to the view as the nudges set by the timer, so buttons are updated in one
    // place.
    view->ShowNudges(match->Nudges().StopNudgeInProgressPowerUps());
}
