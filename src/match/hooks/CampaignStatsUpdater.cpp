/*
 * When a match ends, submits its final safe index as a high score and adds its prize to the
 * stage's cash total.
 */
#include "match/hooks/CampaignStatsUpdater.h"

#include "lobby/stages/PlayerStageDataManager.h"
#include "lobby/stages/records/Stage.h"
#include "match/Logic.h"
#include "match/results/ResultsData.h"

void Game::CampaignStatsUpdater::GameEnd(Logic const& logic, ResultsData& results) {
    auto const& stage = results.Stage->Reference;
    PlayerStageDataManager::SetHighscoreForStageIfApplicable(stage, logic.GetFinalSafeIndex());
    // The setter takes a whole total, hence the read before it.
    PlayerStageDataManager::SetCashTotalForStage(stage, PlayerStageDataManager::GetCashTotalForStage(stage) +
                                                            results.FinalTierCash);
}
