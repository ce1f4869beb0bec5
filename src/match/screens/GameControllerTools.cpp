// Ways through a match that only tools take.
#include "match/questions/QuestionStore.h"
#include "match/screens/GameController.h"
#include "match/screens/GameModals.h"
#include "match/screens/ladder/ProgressController.h"
#include "match/screens/question/QuestionController.h"

using MatchStates = Game::Match::States;

// As if the player had answered it, and taken no second chance.
void GameController::DecideQuestion(bool right) {
    // From the ladder the match has to step on to the next question first; while one is open the
    // step is left out, so that the open one is decided.
    if (match->State() == MatchStates::OnLadder) match->NextQuestion();
    right ? match->Answer(match->Question().CorrectAnswerIndex()) : match->TimeOut();
    match->DeclineLifelines();
}

void GameController::AnswerRight(int numberOfQuestions) {
    // A count of zero or less answers nothing.
    for (int i = 0; i < numberOfQuestions && match->State() != MatchStates::Over; ++i) {
        // On the ladder the question before is the active one.
        bool const between = match->State() == MatchStates::OnLadder && match->Question().ResultCorrect();
        // Stops before the last question. Of 10 questions, with number 7 (from 0) right and the
        // ladder showing, 7 + 1 + 1 = 9 lets question 8 be answered; after that 8 + 1 + 1 = 10
        // ends the loop.
        if (match->Question().Index + between + 1 >= match->TotalQuestions()) return;
        DecideQuestion(true);
        match->CompleteQuestion();
    }
}

void GameController::SkipQuestions(int numberOfQuestions) {
    // The controller is tested first, because match may still be null before there is a ladder.
    if (!progressController || match->State() == MatchStates::Over) return;
    gameModals->CloseAll();
    AnswerRight(numberOfQuestions);
    OnProgressComplete();
}

void GameController::EndGame(int tierCompleted) {
    if (!progressController || match->State() == MatchStates::Over) return;
    gameModals->CloseAll();
    AnswerRight(tierCompleted - match->Question().Index - 1);
    // AnswerRight has left the last question undecided, so reaching the top needs this one right
    // as well. For a lower rung the time runs out instead.
    DecideQuestion(tierCompleted >= match->TotalQuestions());
    OnQuestionComplete();
}

void GameController::QuestionForce(std::string const& reference) {
    auto const question = QuestionStore::GetQuestion(reference);
    if (!question || !match) return;
    auto& active = match->Logic().ActiveQuestion;
    auto& ladder = mode->TierInfos();
    // A question with a result is done with, so the new one goes to the rung above, and nowhere if
    // that was the top.
    if (active.Result != Game::QuestionResult::None) {
        if (active.Index + 1 < std::ssize(ladder)) ladder[active.Index + 1].Question = *question;
        return;
    }
    active.SetQuestion(*question);
    // Only a question on screen has to be drawn again.
    if (match->State() == MatchStates::Asking) questionController->UpdateForNewQuestion(true);
}
