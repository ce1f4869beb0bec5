// Counts what happens in a match for the player's goals.
#pragma once
#include "match/ILogicSubscriber.h"

namespace Game {

class GoalUpdater final : public DefaultLogicSubscriber {
public:
    // Goals that have rolled over are replaced before the match counts anything.
    GoalUpdater();

    void PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const& question) override;
    void QuestionComplete(Logic const& logic) override;
    void GameEnd(Logic const& logic, ResultsData& results) override;
};

}
