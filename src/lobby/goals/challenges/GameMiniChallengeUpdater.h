// Counts what happens in a match for its mini challenge, pays when it is met, and has the results show how it went.
#pragma once
#include "lobby/goals/challenges/GameMiniChallenge.h"
#include "match/ILogicSubscriber.h"

class GrantedRewards;

namespace Game {
class BasePvPMode;

class GameMiniChallengeUpdater final : public DefaultLogicSubscriber {
public:
    // The mode has a mini challenge, and outlives this.
    explicit GameMiniChallengeUpdater(BasePvPMode& itsMode);

    void PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const& question) override;
    void QuestionComplete(Logic const& logic) override;
    void GameEnd(Logic const& logic, ResultsData& results) override;

private:
    bool IsMet() const;
    void LogMiniChallengeResult() const;
    void GrantMiniChallengeRewardIfApplicableAndEnqueueResultsAction(ResultsData& results) const;
    GrantedRewards GrantMiniChallengeReward() const;

    BasePvPMode& mode;
    std::shared_ptr<Model::GameMiniChallenge> challenge;
};

}
