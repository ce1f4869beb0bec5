// Counts every answer and every match into the player's statistics.
#pragma once
#include "match/ILogicSubscriber.h"

namespace Game {

class StatsUpdater : public DefaultLogicSubscriber {
public:
    void PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const& question) override;
    void QuestionComplete(Logic const& logic) override;
    void GameEnd(Logic const& logic, ResultsData& results) override;
};

}
