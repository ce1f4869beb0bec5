// The hook through which a match counts for the player's goals.
#pragma once
#include "match/ILogicSubscriber.h"

namespace Game {

class GoalUpdater : public DefaultLogicSubscriber {
public:
    // Goals whose day is over are replaced before anything counts.
    GoalUpdater();

    void PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const& question) override;
    void QuestionComplete(Logic const& logic) override;
    void GameEnd(Logic const& logic, ResultsData& results) override;
};

}
