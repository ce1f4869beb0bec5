#include "match/PvPMode.h"

#include "lobby/stages/records/Stage.h"
#include "match/records/BetScale.h"

Model::ItemAmount Game::PvPMode::GetCost(Model::Stage const& stage, Model::BetScale const* softCurrencyBet) {
    if (!softCurrencyBet) return stage.BaseCost;
    return {"soft_currency", softCurrencyBet->GetCostForCampaignStage()};
}
