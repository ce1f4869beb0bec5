// A match in a room that is open for a limited time. The room sets the price; the ladder is that of the player's
// highest stage, and pays a share of what that one pays.
#pragma once
#include "lobby/rooms/LockedStageController.h"
#include "match/PvPMode.h"

namespace Game {

class LockedStagePvPMode final : public PvPMode {
public:
    LockedStagePvPMode(MatchSetup matchSetup, Model::LockedStageController record,
                       std::shared_ptr<Model::Stage const> highestStage);

    int BaseXpReward() const override;
    bool EligibleToPlayAgain() override;

private:
    Model::ItemAmount BaseCost() const override { return CurrentRecord().CostToPlay; }
    std::shared_ptr<Model::Stage const> PrizeStage() const override { return highestUnlockedStage; }
    double SoftCurrencyShare() const override;
    // As it is stored now; the one that was handed in while none is.
    Model::LockedStageController CurrentRecord() const;

    Model::LockedStageController lockedStagePlayerData;
    std::shared_ptr<Model::Stage const> highestUnlockedStage;
};

}
