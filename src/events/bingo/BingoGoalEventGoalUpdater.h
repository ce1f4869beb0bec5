// Counts a match for the goals of the player's bingo card.
#pragma once
#include "match/ILogicSubscriber.h"

namespace Game {

class BingoGoalEventGoalUpdater : public DefaultLogicSubscriber {
public:
    void PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const& question) override;
    void QuestionComplete(Logic const& logic) override;
    void GameEnd(Logic const& logic, ResultsData& results) override;
};

}
