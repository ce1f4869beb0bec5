#include "events/blaster/TargetBlasterGameLogger.h"

#include "match/Logic.h"
#include "match/results/ResultsData.h"
#include "match/versus/PvpData.h"
#include "services/analytics/QuizoraLogger.h"
#include "services/analytics/events/StandardEvents.h"

namespace Game {
namespace {

// Stands for the boxes that only a race has. The opponent's rank and the rate of wins are left out.
constexpr int notInThisMatch = -1;

}

TargetBlasterGameLogger::TargetBlasterGameLogger(IMode const& itsMode)
    : DefaultGameLogger(itsMode) {
    auto facts = MatchFacts();
    facts.SetLocation(itsMode.LoggingSource()).SetWinStreakPlayerStats(Model::PvpData::PvpWinLoseStreak());
    facts.SetBronzeQuestion(notInThisMatch).SetSilverQuestion(notInThisMatch);
    QuizoraLogger::Send(Com::Tarv::Ondex::MatchStart(QuizoraLogger::NewMatchId()), facts);
}

void TargetBlasterGameLogger::GameEnd(Logic const& logic, ResultsData& results) {
    auto facts = MatchFacts();
    facts.SetPlayerWon(results.Won() ? 2 : 0);
    LogMatchEnd(logic, results, std::move(facts), results.Won() ? TotalQuestions() : 0);
}

}
