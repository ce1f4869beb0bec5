/*
 * Works out at the end of a match how many points it earned for one event, notes them in the
 * results, grants them and reports the transaction. The granting call hands back the number that
 * the report gives as the balance before, so the report has to come last.
 */
#include "events/collection/CollectionEventUpdater.h"

#include "app/Quizora.h"
#include "events/EventService.h"
#include "events/guests/ExpertEventLeaderboardService.h"
#include "events/rivals/RivalEventHelper.h"
#include "lobby/stages/records/Stage.h"
#include "match/IMode.h"
#include "match/Logic.h"
#include "match/records/BetScale.h"
#include "match/results/ResultsData.h"
#include "rewards/TransactionData.h"
#include "services/analytics/QuizoraLogger.h"

namespace Game {

void CollectionEventUpdater::GameEnd(Logic const& logic, ResultsData& results) {
    // Of the events that end in mid-match, a market is closed, a rope is pulled and an expedition takes no tickets:
    // their points are worth nothing now.
    bool const paysForPoints = evnt->Kind().PayOnceEnded && evnt->Type() != Model::CollectionEvent::Types::Experdition;
    if (evnt->IsExpired() && !paysForPoints) return;
    auto const& ladder = logic.TierInfos();
    // The better of the last safe rung and the one before the active question, held within the
    // ladder: with the safe index at 4 and question index 6 active, it is 5. An empty ladder gives
    // -1.
    int const rung = std::min(static_cast<int>(ladder.size()) - 1,
                              std::max(logic.QuestionIndexOfLastSafeTierReached(), logic.ActiveQuestion.Index - 1));
    int points = 0;
    // Below the first rung the match goes on with 0 points and still counts as a game played. A
    // rung that has no entry for this event leaves at once, and nothing is noted, granted or
    // counted.
    if (rung >= 0) {
        auto const earned = ladder[rung].GetCumulativeCollectionPoints();
        if (!earned.contains(evnt->Reference())) return;
        points = earned.at(evnt->Reference());
    }
    results.CollectionEventPoints[evnt->Reference()] = points;
    // The results may be gone when the answer comes.
    auto const fetchRankChange = [reference = evnt->Reference(), change = results.ExpertEventLeaderboardRankChange] {
        ExpertEventLeaderboardService::FetchRankChangeData(reference, [change](auto const& data) { *change = data; });
    };
    int const before = EventService::GrantCollectionPoints(*Quizora::User, *evnt, points, fetchRankChange);
    EventService::AddGamesPlayedRewardedAdProgress(*evnt, 1);
    Log(logic, results, points, before);
}

void CollectionEventUpdater::Log(Logic const& logic, ResultsData const& results, int points, int pointsBefore) const {
    std::string const& stage = logic.Mode().Stage()->Reference;
    TransactionData data("match_end_reward", stage);
    // Indexes and loops count from 0 and are reported from 1.
    data.Data.SetQuestionNumber(logic.GetFinalSafeIndex() + 1)
        .SetMatchId(std::nullopt)
        .SetEventReference(evnt->Reference())
        .SetRoundReference(logic.Mode().LoggingRoundReference())
        .SetStage(stage)
        .SetTime(evnt->Progress()->CurrentTierLoop + 1)
        .SetName(RivalEventHelper::NameOfMatch(logic.Mode()));
    if (results.Bet) data.Data.SetStock(NumberText(results.Bet->BetIndex));
    QuizoraLogger::Transaction(evnt->CollectionPointReference(), points, pointsBefore, data);
}

}
