// The hook of a match with a mini challenge: it counts, pays at the end, and adds the outcome to the results.
#pragma once
#include "match/ILogicSubscriber.h"
#include "rewards/GrantedRewards.h"

namespace Model {
class GameMiniChallenge;
}

namespace Game {

class BasePvPMode;

class GameMiniChallengeUpdater : public DefaultLogicSubscriber {
public:
    // The mode has a challenge, and outlives its hooks.
    explicit GameMiniChallengeUpdater(BasePvPMode& ofMode);

    void PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const& question) override;
    void QuestionComplete(Logic const& logic) override;
    void GameEnd(Logic const& logic, ResultsData& results) override;

private:
    GrantedRewards GrantMiniChallengeReward() const;

    BasePvPMode& mode;
    std::shared_ptr<Model::GameMiniChallenge> challenge;
    int nextRung = 0; // whose box was not looked at yet
};

}
