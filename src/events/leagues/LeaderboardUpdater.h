// Tells the league and the scoreboards what a match has won.
#pragma once
#include "match/ILogicSubscriber.h"

namespace Model {
struct Stage;
}

namespace Game {

class LeaderboardUpdater : public DefaultLogicSubscriber {
public:
    explicit LeaderboardUpdater(std::shared_ptr<Model::Stage const> stage)
        : currentStage(std::move(stage)) {}
    void GameEnd(Logic const& logic, ResultsData& results) override;

private:
    std::shared_ptr<Model::Stage const> currentStage;
};

}
