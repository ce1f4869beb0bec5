// Keeps the best rung and the sum of all prizes for the stage that was played.
#pragma once
#include "match/ILogicSubscriber.h"

namespace Game {

class CampaignStatsUpdater : public DefaultLogicSubscriber {
public:
    void GameEnd(Logic const& logic, ResultsData& results) override;
};

}
