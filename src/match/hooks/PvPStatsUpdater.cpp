/*
 * Gathers the figures of one match and hands them over together at its end. The cost is copied on
 * construction and gems are added up as power-ups are used. That sum is not reset, so a new match
 * needs a new object.
 */
#include "match/hooks/PvPStatsUpdater.h"

#include "app/Quizora.h"
#include "lobby/stages/records/Stage.h"
#include "match/IMode.h"
#include "match/Logic.h"
#include "match/powerups/PowerUpUse.h"
#include "match/results/ResultsData.h"
#include "match/versus/PvpData.h"
#include "player/User.h"

namespace Game {

PvPStatsUpdater::PvPStatsUpdater(IMode const& mode)
    : stageCosts(mode.Cost().TotalCost) {}

void PvPStatsUpdater::PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const&) {
    // Counts item power-ups that were neither free nor taken from an item: two of them at 10 and
    // 15 gems make 25.
    if (data.PowerUp->IsItem && !data.UsedPowerUpItem && !data.FreePowerUp)
        powerupImpulseGemsUsedInGame += data.PriceIfCharged;
}

void PvPStatsUpdater::GameEnd(Logic const& logic, ResultsData& results) {
    // The user's level is read now, at the end, unlike the cost.
    Model::PvpData::UpdateStatsWithGameResult({.Result = results.ResultType,
                                               .StageReference = results.Stage->Reference,
                                               .StageCost = stageCosts,
                                               .UserLevel = Quizora::User->Level,
                                               .CoinsWon = results.TotalSoftCurrency(),
                                               .GemsUsedOnPowerups = powerupImpulseGemsUsedInGame,
                                               .QuestionsCorrect = logic.NumberOfQuestionsAnsweredCorrectly()});
}

}
