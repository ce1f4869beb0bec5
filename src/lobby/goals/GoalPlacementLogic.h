// The three questions that a placement of goals answers: which of the player's goals are its own, which goals are meant
// for this player, and which of those come next.
#pragma once
#include "lobby/goals/PlayerGoal.h"

namespace Model {

class PlayerGoalAssociationLogic {
public:
    using PlayerGoals = std::vector<PlayerGoalStore::Goal>;
    explicit PlayerGoalAssociationLogic(std::string placementReference)
        : placement(std::move(placementReference)) {}

    PlayerGoals All() const { return Own(PlayerGoalStore::All()); }
    PlayerGoals WhereExpired() const { return Own(PlayerGoalStore::AllExpired()); }
    PlayerGoals WhereActive() const { return Own(PlayerGoalStore::AllActive()); }
    PlayerGoals WhereActiveUnclaimed() const;
    PlayerGoals WhereActiveClaimed() const;
    PlayerGoals WhereActiveUnseenProgress() const;

private:
    PlayerGoals Own(PlayerGoals goals) const;

    std::string placement;
};

namespace SegmentLogic {

std::vector<GoalSegment const*> GetQualifyingSegments(GoalPlacement const& placement, PlayerStats const& stats);
// Of all qualifying segments with the lowest number, also when those have nothing for the player.
std::vector<GoalStore::Row> GetApplicableGoalsOfHighestPrioritySegments(GoalPlacement const& placement,
                                                                        User const& user, PlayerStats const& stats);

}

namespace SelectionLogic {

using Goals = std::vector<GoalStore::Row>;

void FilterApplicableGoalsOnCooldown(GoalPlacement const& placement, Goals& goals);
void FilterApplicableGoalsOnCategory(Goals& goals, std::vector<Goal::GoalCategory> const& excluded);
// Retention goals that run together are all of different categories.
void FilterApplicableGoals(GoalPlacement const& placement, Goals& goals);
Goals FilterApplicableGoalsAndPick(GoalPlacement const& placement, Goals goals, int amount);

}

}
