#include "events/blaster/TargetBlasterGameLogger.h"

#include "match/Logic.h"
#include "match/results/ResultsData.h"
#include "match/versus/PvpData.h"
#include "services/analytics/QuizoraLogger.h"
#include "services/analytics/events/StandardEvents.h"

namespace Game {
namespace {

// Stands for what only a race has: its boxes, the opponent's rank, the rate of wins.
constexpr int notInThisMatch = -1;

}

TargetBlasterGameLogger::TargetBlasterGameLogger(IMode const& itsMode)
    : DefaultGameLogger(itsMode) {
    auto facts = MatchFacts();
    facts.SetLocation(itsMode.LoggingSource()).SetWinStreakPlayerStats(Model::PvpData::PvpWinLoseStreak());
    facts.SetBronzeQuestion(notInThisMatch).SetSilverQuestion(notInThisMatch).SetPlayerWinRate(notInThisMatch);
    QuizoraLogger::Send(Com::Tarv::Ondex::MatchStart(QuizoraLogger::NewMatchId()), facts);
}

void TargetBlasterGameLogger::GameEnd(Logic const& logic, ResultsData& results) {
    auto facts = MatchFacts();
    facts.SetPlayerWon(results.Won() ? 2 : 0).SetRank(notInThisMatch).SetPlayerWinRate(notInThisMatch);
    LogMatchEnd(logic, results, std::move(facts), results.Won() ? TotalQuestions() : 0);
}

}
