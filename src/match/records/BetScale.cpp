#include "match/records/BetScale.h"

#include "core/numbers/Numbers.h"
#include "lobby/stages/records/Stage.h"

int Model::BetScale::GetCostForCampaignStage() const {
    auto const first = StageStore::GetFirstCampaignStage();
    return first ? ToInteger<int>(static_cast<double>(first->BaseCost.Amount) * BetMultiplier) : 0;
}
