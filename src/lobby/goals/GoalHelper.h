// How large a goal should be for this player.
#pragma once

namespace Model {
class User;
}

namespace Utilities::GoalHelper {

// What so many matches would win that end on that rung, each on the best stage that the player has by then.
int GetUserDependantProgressRequirementForWinCoinGoal(Model::User const& user, int playsOnHUSRequired,
                                                      int avgFinalTierIndex);
// Whether each retention goal may be swapped by its own age, or all by that of the last refresh.
bool IndependentTimers();

}
