// The rules of the race: after each question it settles who has won, and when the climb begins.
#pragma once
#include "match/ILogicSubscriber.h"

namespace Game {

class BasePvPMode;

class PvPModeUpdater : public DefaultLogicSubscriber {
public:
    explicit PvPModeUpdater(BasePvPMode& itsMode)
        : mode(itsMode) {}

    void QuestionComplete(Logic const& logic) override;
    void GameEnd(Logic const& logic, ResultsData& results) override;

private:
    void SettleVersus(ActiveQuestion const& question);
    void SettleClimb(ActiveQuestion const& question);

    BasePvPMode& mode;
};

}
