// Tells the analytics of every answer, power-up and event point of a match, and of its end.
#pragma once
#include "match/IMode.h"
#include "match/powerups/PowerUpUse.h"
#include "services/analytics/EventData.h"

namespace Game {

class DefaultGameLogger : public DefaultLogicSubscriber {
public:
    explicit DefaultGameLogger(IMode const& itsMode)
        : mode(itsMode) {}

    void PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const& question) override;
    void QuestionComplete(Logic const& logic) override;
    void GameEnd(Logic const& logic, ResultsData& results) override { LogMatchEnd(logic, results, MatchFacts()); }

protected:
    int TotalQuestions() const { return static_cast<int>(mode.TierInfos().size()); }
    // What both the start and the end of a match report.
    EventData MatchFacts() const;
    // Without a number, the rungs that the player keeps count.
    void LogMatchEnd(Logic const& logic, ResultsData const& results, EventData facts,
                     std::optional<int> rungsWon = std::nullopt) const;

private:
    void LogExpertUsed(Model::PlayerExpert const& expert, PowerUps::ExpertResponse const& response,
                       ActiveQuestion const& question) const;
    void LogCollectionPointsReceived(ActiveQuestion const& question);

    IMode const& mode;
    std::map<std::string, int> cumulativeCollectionPointsAlreadyLogged;
};

}
