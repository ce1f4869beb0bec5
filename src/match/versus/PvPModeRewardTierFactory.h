// The three reward rungs of a climb: the stage's own, or what a bet makes of them.
#pragma once
#include "match/records/RewardTier.h"

#include <memory>
#include <vector>

namespace Model {
struct BetScale;
struct Stage;
}

namespace Game {

struct PvPModeRewardTierFactory {
    std::shared_ptr<Model::Stage const> Stage;
    std::shared_ptr<Model::BetScale const> SoftCurrencyBet;
    std::vector<std::string> OverrideGiftboxReferences; // only used when there is one for each rung

    std::vector<Model::RewardTier> GetRewardTiersForClimbPhase() const;
};

}
