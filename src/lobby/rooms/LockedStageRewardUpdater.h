// The hook of a match in a room: the questions that the player got through earn points on the room's track, and the
// milestones that they reach are paid at once. A room that has closed meanwhile still counts.
#pragma once
#include "lobby/stages/records/LockedStage.h"
#include "match/ILogicSubscriber.h"

namespace Game {

class LockedStageRewardUpdater : public DefaultLogicSubscriber {
public:
    explicit LockedStageRewardUpdater(LockedStageStore::Row room)
        : stage(std::move(room)) {}

    void GameEnd(Logic const& logic, ResultsData& results) override;
    void AddPoints(int points, ResultsData& results) const;

private:
    int PointsEarned(Logic const& logic) const;

    LockedStageStore::Row stage;
};

}
