// After a match, the results may offer the membership: with the silver box that the player has just lost, or because it
// is time to offer it at all.
#pragma once
#include "match/ILogicSubscriber.h"

namespace Game {

class VipTargetedMessagingUpdater : public DefaultLogicSubscriber {
public:
    void GameEnd(Logic const& logic, ResultsData& results) override;
};

class VipModalQueuer : public DefaultLogicSubscriber {
public:
    void TransitionToResults(Logic const& logic, ResultsData& results) override;
};

}
