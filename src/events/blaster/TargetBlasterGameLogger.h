// Tells the analytics of a match for a target. Making it logs the start, which gives the match its id.
#pragma once
#include "match/hooks/DefaultGameLogger.h"

namespace Game {

class TargetBlasterGameLogger : public DefaultGameLogger {
public:
    explicit TargetBlasterGameLogger(IMode const& itsMode);
    void GameEnd(Logic const& logic, ResultsData& results) override;
};

}
