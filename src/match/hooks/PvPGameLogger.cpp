#include "match/hooks/PvPGameLogger.h"

#include "lobby/stages/records/Stage.h"
#include "match/BasePvPMode.h"
#include "match/Logic.h"
#include "match/results/ResultsData.h"
#include "match/versus/PvpAi.h"

namespace Game {

PvPGameLogger::PvPGameLogger(BasePvPMode const& itsMode)
    : DefaultGameLogger(itsMode)
    , race(itsMode) {
    LogMatchStart();
}

void PvPGameLogger::LogMatchStart() const {
    // Not yet: play. QuizoraLogger::MatchStart.
}

void PvPGameLogger::GameEnd(Logic const& logic, ResultsData& results) {
    int const decidingQuestion =
        std::min(race.OpponentLosingQuestionIndex() + 1, logic.LastCorrectlyAnsweredQuestionIndex() + 2);
    LogMatchEnd(logic, results, GetResultAsInt(results.ResultType), decidingQuestion,
                PvpAi::GetCurrentWinRate(*results.Stage));
}

int PvPGameLogger::GetResultAsInt(ResultTypes result) {
    return result == ResultTypes::Won ? 2 : result == ResultTypes::Tie ? 1 : 0;
}

}
