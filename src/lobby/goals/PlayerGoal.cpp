#include "lobby/goals/PlayerGoal.h"

#include "core/collections/ListExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "lobby/stages/records/Stage.h"

using Model::PlayerGoal;

namespace {

std::vector<PlayerGoalStore::Goal> goals;
bool goalsLoaded = false;

bool IsAssociatedWithGoal(Model::GoalPlacement const& placement, std::string const& goal) {
    for (auto const& segment : placement.Segments)
        for (auto const& collection : segment.Goals)
            if (ListExtensions::Contains(collection.GoalsReference, goal)) return true;
    return false;
}

// Points for a battle pass are worth something only while one runs, and none does yet.
bool CanRewardBattlePassPoint(Model::Goal const& goal) {
    return std::ranges::none_of(goal.Rewards,
                                [](auto const& reward) { return reward.ItemReference == "battle_pass_point"; });
}

DateTime EndOfPeriod(PlayerGoal const& goal) {
    auto const period = std::chrono::hours(goal.GoalPlacementModel()->RefreshIntervalHours);
    return period > DateTime::MaxValue() - goal.StartDate ? DateTime::MaxValue() : goal.StartDate + period;
}

void FreeOrRepair(PlayerGoal& goal) {
    if (goal.IsExpired()) return goal.ClearAllData();
    if (goal.IsValid() && goal.ExpirationDate() <= goal.StartDate) goal.SetExpirationDate(EndOfPeriod(goal));
}

}

DateTime PlayerGoal::ExpirationDate() const { return TimeTools::UTCDateFromString(ExpirationDateString); }

void PlayerGoal::SetExpirationDate(DateTime date) {
    ExpirationDateString = TimeTools::StringFromDate(date);
    Write();
}

bool PlayerGoal::IsExpired() const { return ExpirationDate() <= QzoSystemTime::Now(); }

bool PlayerGoal::IsValid() const {
    auto const placement = GoalPlacementModel();
    auto const goal = GoalModel();
    return placement && goal && goal->Enabled && CanRewardBattlePassPoint(*goal) &&
           IsAssociatedWithGoal(*placement, GoalReference);
}

void PlayerGoal::ClearAllData() {
    GoalPlacementReference.clear();
    GoalReference.clear();
    Write();
}

void PlayerGoalStore::Load(bool force) {
    if (goalsLoaded && !force) return;
    GoalStore::Load(force);
    GoalPlacementStore::Load(force);
    StageStore::Load(force);
    goals = PlayerData::ReadAllFromDB<PlayerGoal>();
    for (auto const& goal : goals) FreeOrRepair(*goal);
    goalsLoaded = true;
}

void PlayerGoalStore::Unload() { goalsLoaded = false; }

std::vector<PlayerGoalStore::Goal> PlayerGoalStore::All() { return goals; }

std::vector<PlayerGoalStore::Goal> PlayerGoalStore::AllActive() {
    return ListExtensions::Filter(goals, [](auto const& goal) { return goal->IsActive(); });
}

void PlayerGoalStore::FixBrokenStageReferences(std::string const& stageReference) {
    for (auto const& goal : goals)
        if (!goal->GoalReference.empty() && !StageStore::Contains(goal->StageReference))
            goal->StageReference = stageReference;
}
