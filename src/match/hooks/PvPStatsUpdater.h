// Records what later opponents are made by: who won, how far the player came, and what the match cost and paid.
#pragma once
#include "match/ILogicSubscriber.h"
#include "rewards/ItemAmounts.h"

namespace Game {

class IMode;

class PvPStatsUpdater : public DefaultLogicSubscriber {
public:
    explicit PvPStatsUpdater(IMode const& mode);

    void PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const& question) override;
    void GameEnd(Logic const& logic, ResultsData& results) override;

private:
    Model::ItemAmounts stageCosts;
    int powerupImpulseGemsUsedInGame = 0;
};

}
