/*
 * When a match ends, turns the coins won into a league score and into progress on the scoreboards.
 * The reports have their own conditions: the league asks for level and registration, the coin
 * boards for a score above 0 and a signed-in player, and the stage's board for the top prize.
 */
#include "events/leagues/LeaderboardUpdater.h"

#include "app/Quizora.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "events/leagues/LeaderboardHelper.h"
#include "events/leagues/LeaguesHelper.h"
#include "events/leagues/NativeLeaderboardManager.h"
#include "lobby/stages/records/Stage.h"
#include "match/Logic.h"
#include "match/results/ResultsData.h"
#include "player/User.h"
#include "services/authentication/QzoAuthService.h"

namespace Game {

void LeaderboardUpdater::GameEnd(Logic const& logic, ResultsData& results) {
    int const score = results.PlayerRewards.Amounts.GetTotalAmount(ItemStore::SOFT_CURRENCY);
    // They leave first, for the results look at the league.
    if (LeaguesHelper::EligibleForLeagues(Quizora::User->Level) && LeaguesHelper::UserRegistered())
        LeaguesHelper::SendScoreAndRetryOnFail(score);
    if (score > 0 && AuthTokenInfo::IsAuthenticated()) {
        LeaderboardHelper::SendProgressSelf(LeaderboardHelper::WIN_COINS, score, false);
        NativeLeaderboardManager::ReportScore(score);
    }
    // With 15 tiers the last index is 14. std::ssize keeps the size signed, so an empty list gives
    // -1 here and not a huge number.
    bool const topPrize = logic.GetFinalSafeIndex() >= std::ssize(logic.TierInfos()) - 1;
    bool const hasPicture = QzoAuthService::Instance().AuthenticatedWith(AuthProvidersHolder::Facebook());
    if (topPrize && hasPicture && !currentStage->LeaderboardReference.empty())
        LeaderboardHelper::SendProgressSelf(currentStage->LeaderboardReference,
                                            DateTimeExtensions::SecondsSinceEpoch(QzoSystemTime::Now()), true);
}

}
