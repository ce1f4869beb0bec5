/*
 * Moves a race from its versus phase to the climb and records the result on the mode as questions
 * complete. At the end of the match that detailed result is reduced to won, lost or tied.
 */
#include "match/hooks/PvPModeUpdater.h"

#include "match/BasePvPMode.h"
#include "match/Logic.h"
#include "match/results/ResultsData.h"

namespace Game {

void PvPModeUpdater::QuestionComplete(Logic const& logic) {
    if (mode.Phase() == PvPModePhase::Versus)
        SettleVersus(logic.ActiveQuestion);
    else
        SettleClimb(logic.ActiveQuestion);
}

void PvPModeUpdater::SettleVersus(ActiveQuestion const& question) {
    using enum BasePvPMode::MatchResult;
    // If the opponent misses at index 4, a wrong answer at index 2 loses and one at index 4 ties.
    // A right answer at index 4 sets no result yet, unless it is the last question, but starts the
    // climb.
    bool const opponentMissed = question.Index == mode.OpponentLosingQuestionIndex();
    if (!question.ResultCorrect())
        mode.SetResult(opponentMissed ? VersusTie : VersusLoss);
    else if (question.TierInfo->IsLastQuestion)
        mode.SetResult(opponentMissed ? VersusWinOnLastQuestion : VersusCorrectTieOnLastQuestion);
    else if (!opponentMissed)
        return;
    mode.ChangePhase(PvPModePhase::Climb, question.Index);
}

void PvPModeUpdater::SettleClimb(ActiveQuestion const& question) {
    if (!question.ResultCorrect())
        mode.SetResult(BasePvPMode::MatchResult::ClimbLoss);
    else if (question.TierInfo->IsLastQuestion)
        mode.SetResult(BasePvPMode::MatchResult::ClimbWin);
}

void PvPModeUpdater::GameEnd(Logic const&, ResultsData& results) {
    using enum BasePvPMode::MatchResult;
    results.OpponentData = mode.OpponentData();
    switch (mode.Result()) {
    // An undecided race leaves the result type as it was.
    case None: break;
    case VersusLoss: results.ResultType = ResultTypes::Lost; break;
    case VersusTie:
    case VersusCorrectTieOnLastQuestion: results.ResultType = ResultTypes::Tie; break;
    case VersusWinOnLastQuestion:
    case ClimbWin:
    // The opponent was beaten before the climb began, so failing in it still counts as a win.
    case ClimbLoss: results.ResultType = ResultTypes::Won; break;
    }
}

}
