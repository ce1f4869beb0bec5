// Moves the player on the ladder of a target event at the end of a match, and has the results show where it has taken
// him.
#pragma once
#include "match/ILogicSubscriber.h"

namespace Game {

class TargetBlasterMode;

class TargetBlasterModeUpdater : public DefaultLogicSubscriber {
public:
    explicit TargetBlasterModeUpdater(TargetBlasterMode& itsMode)
        : mode(itsMode) {}

    void GameEnd(Logic const& logic, ResultsData& results) override;

private:
    TargetBlasterMode& mode;
};

}
