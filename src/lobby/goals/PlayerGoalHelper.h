// Where the game reports what may count for a goal, and where goals are handed out, claimed and taken back.
//
//     PlayerGoalHelper::AddProgressForAllApplicablePlayerGoals(Model::Goal::FulfillmentType::WatchRewardedAd, 1);
#pragma once
#include "lobby/goals/PlayerGoal.h"

namespace Model {
struct PlayerExpert;
}

namespace Utilities {

// What travels with EventKeys::GoalComplete.
struct ApplyProgressResult {
    int ProgressApplied = 0; // before it was cut at the requirement
    bool JustCompletedGoal = false;
    PlayerGoalStore::Goal Goal;
};

}

namespace Utilities::PlayerGoalHelper {

using FulfillmentType = Model::Goal::FulfillmentType;

void AddProgressForAllApplicablePlayerGoals(FulfillmentType type, int amount);
void SetProgressForAllApplicablePlayerGoals(FulfillmentType type, int value);
void RecordUseExpert(Model::PlayerExpert const& expert);
void RecordWinGiftBox(std::string const& giftBoxReference);
void RecordGiftBoxOpening(GiftBoxRewards const& boxes);
// Only noted; the end of the match applies it.
void RecordPlayedOnStage(std::string const& stageReference);
void IncrementGoalsAttemptCount();

void AddApplyAndLogProgress(PlayerGoalStore::Goal const& goal, int amount);
void SetApplyAndLogProgress(PlayerGoalStore::Goal const& goal, int value);
// The callback hears only of progress above 0.
void ApplyPendingProgress(PlayerGoalStore::Goal const& goal,
                          std::function<void(ApplyProgressResult const&)> const& onProgress);

void CreateNewGoals(Model::GoalPlacement const& placement, std::vector<GoalStore::Row> const& goals,
                    Model::User const& user, DateTime start, DateTime expiration, PlayerStats const& stats);
// Pays the reward and the points for the meta goal, both or neither. None when there is nothing to claim.
std::optional<GrantedRewards> ClaimGoal(Model::PlayerGoal& goal, Model::User& user);
// What was finished in time and is over now. `LateRewards` keeps it until it can be shown.
void PayOwedGoals();
void PayFinishedGoals(std::vector<PlayerGoalStore::Goal> const& goals);
void RetireGoalsAndLog(std::vector<PlayerGoalStore::Goal> const& goals);
void DiscardRefreshGoalAndLog(Model::PlayerGoal& goal, Model::User const& user, DateTime start, DateTime expiration,
                              PlayerStats const& stats);

void LogAppliedProgress(ApplyProgressResult const& result);
void LogGoalReceived(Model::PlayerGoal const& goal);
void LogGoalEnded(Model::PlayerGoal const& goal);

}
