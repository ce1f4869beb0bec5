// The logger of a race. Making it logs the start, which gives the match its id; the end says who won.
#pragma once
#include "match/hooks/DefaultGameLogger.h"
#include "match/results/ResultTypes.h"

namespace Game {

class BasePvPMode;

class PvPGameLogger : public DefaultGameLogger {
public:
    explicit PvPGameLogger(BasePvPMode const& mode);

    void GameEnd(Logic const& logic, ResultsData& results) override;
    static int GetResultAsInt(ResultTypes result);

private:
    void LogMatchStart() const;

    BasePvPMode const& race;
};

}
