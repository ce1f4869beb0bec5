// Counts a match in the player's first event that runs.
#pragma once
#include "match/ILogicSubscriber.h"

namespace Game {

class EarlyEngagementEventProgressUpdater : public DefaultLogicSubscriber {
public:
    void GameEnd(Logic const& logic, ResultsData& results) override;

    static void RecordProgress(bool won, std::string const& stageReference);
};

}
