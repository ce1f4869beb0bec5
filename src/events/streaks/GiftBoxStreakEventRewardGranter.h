// Moves the player's streak at the end of a match, pays the tier that it reached, and has the results show it.
#pragma once
#include "match/ILogicSubscriber.h"

class GiftboxStreakMatch;

namespace Game {

class BasePvPMode;

class GiftBoxStreakEventRewardGranter : public DefaultLogicSubscriber {
public:
    explicit GiftBoxStreakEventRewardGranter(BasePvPMode const& itsMode)
        : pvpMode(itsMode) {}
    void GameEnd(Logic const& logic, ResultsData& results) override;

private:
    BasePvPMode const& pvpMode;
};

}
