/*
 * Adds to the common match log what a race needs: the opponent's miss, gift box questions, streak
 * and win rate at the start, and the winner at the end. The start is sent from the constructor, so
 * the mode must already know its stage, opponent and bet by then.
 */
#include "match/hooks/PvPGameLogger.h"

#include "events/streaks/GiftBoxStreakReports.h"
#include "lobby/stages/records/Stage.h"
#include "match/BasePvPMode.h"
#include "match/Logic.h"
#include "match/bets/ThemedStageBet.h"
#include "match/results/ResultsData.h"
#include "match/versus/PvpAi.h"
#include "match/versus/PvpData.h"
#include "services/analytics/QuizoraLogger.h"
#include "services/analytics/events/StandardEvents.h"

namespace Game {

// The base class knows the mode as an IMode, so it is held here once more for its race methods.
PvPGameLogger::PvPGameLogger(BasePvPMode const& itsMode)
    : DefaultGameLogger(itsMode)
    , race(itsMode) {
    LogMatchStart();
}

void PvPGameLogger::LogMatchStart() const {
    int const opponentMisses = race.OpponentLosingQuestionIndex();
    auto facts = MatchFacts();
    facts.SetLocation(race.LoggingSource()).SetWinStreakPlayerStats(Model::PvpData::PvpWinLoseStreak());
    facts.SetBronzeQuestion(race.GetFirstTierGiftBoxRewardIndex(opponentMisses) + 1);
    facts.SetSilverQuestion(race.GetMiddleTierGiftBoxRewardIndex(opponentMisses) + 1);
    facts.SetPlayerWinRate(PvpAi::GetCurrentWinRate(*race.Stage()));
    if (race.Streak) QuizoraLogger::AddStreak(facts, *race.Streak);
    // At the start the rank is the bet's step counted from one; at the end the same field holds
    // the deciding question.
    if (auto const& bet = race.ThemedBet()) facts.SetRank(bet->Index() + 1).SetTier(ToInteger<int>(bet->Multiplier()));
    QuizoraLogger::Send(Com::Tarv::Ondex::MatchStart(QuizoraLogger::NewMatchId()), facts);
}

void PvPGameLogger::GameEnd(Logic const& logic, ResultsData& results) {
    // The first miss of either side decides. An opponent who misses at index 6 gives question 7; a
    // player whose last right answer was at index 3 fails at question 5, so 5 is reported.
    int const decidingQuestion =
        std::min(race.OpponentLosingQuestionIndex() + 1, logic.LastCorrectlyAnsweredQuestionIndex() + 2);
    auto facts = MatchFacts();
    facts.SetPlayerWon(GetResultAsInt(results.ResultType)).SetRank(decidingQuestion);
    facts.SetPlayerWinRate(PvpAi::GetCurrentWinRate(*results.Stage));
    LogMatchEnd(logic, results, std::move(facts));
}

int PvPGameLogger::GetResultAsInt(ResultTypes result) {
    return result == ResultTypes::Won ? 2 : result == ResultTypes::Tie ? 1 : 0;
}

}
