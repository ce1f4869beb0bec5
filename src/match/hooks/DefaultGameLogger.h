// Tells the analytics of every answer, power-up and event point of a match, and of its end.
#pragma once
#include "match/IMode.h"

namespace Game {

class DefaultGameLogger : public DefaultLogicSubscriber {
public:
    explicit DefaultGameLogger(IMode const& itsMode)
        : mode(itsMode) {}

    void PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const& question) override;
    void QuestionComplete(Logic const& logic) override;
    void GameEnd(Logic const& logic, ResultsData& results) override { LogMatchEnd(logic, results, -1, -1, -1); }

protected:
    int TotalQuestions() const { return static_cast<int>(mode.TierInfos().size()); }
    // What is -1 is left out.
    void LogMatchEnd(Logic const& logic, ResultsData const& results, int won, int rank, float winRate) const;

private:
    void LogCollectionPointsReceived(ActiveQuestion const& question);

    IMode const& mode;
    std::map<std::string, int> cumulativeCollectionPointsAlreadyLogged;
};

}
