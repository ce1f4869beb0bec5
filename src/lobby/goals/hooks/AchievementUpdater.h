// The hook through which a match counts for the player's achievements.
#pragma once
#include "match/ILogicSubscriber.h"

namespace Game {

class AchievementUpdater : public DefaultLogicSubscriber {
public:
    void PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const& question) override;
    void QuestionComplete(Logic const& logic) override;
    void GameEnd(Logic const& logic, ResultsData& results) override;
};

}
