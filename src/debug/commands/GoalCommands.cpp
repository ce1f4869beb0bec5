// Goals, the goal above them, and achievements.
#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/time/QzoSystemTime.h"
#include "debug/commands/CommandTables.h"
#include "lobby/goals/GoalPlacementLogic.h"
#include "lobby/goals/GoalPlacementSchedulers.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "lobby/goals/PlayerMetaGoal.h"
#include "player/PlayerStats.h"

namespace ConsoleCommands {
namespace {

// Called after the changes are made, so that listeners find the goals in their new state.
void AnnounceGoals() { EventManager::Trigger(EventKeys::GoalUpdate); }

// One goal reference may belong to several player goals, and the change is applied to each.
// Listeners are told once after the loop, also when no goal matched.
template <class Change> void ForGoalsOf(std::string const& goalRef, Change change) {
    for (auto const& goal : PlayerGoalStore::GetAllAssociatedWithGoal(goalRef)) change(goal);
    AnnounceGoals();
}

void GoalSetDailyAlmostExpired(std::string const& goalRef) {
    // Retention goals are left alone, so neither the placement nor the goals change for them.
    if (GoalPlacementStore::DailyGoalIsRetentionGoals()) return;
    DateTime const expiry = QzoSystemTime::Now() + 5s;
    auto const duration = Model::GoalPlacementSchedulerStore::CoreDailyGoalPlacementScheduler()->GoalDuration();
    // Sets the refresh date back so that refresh plus duration falls on the new expiry. With a
    // duration of 24 hours at 12:00:00, expiry is 12:00:05 today and the last refresh becomes
    // 12:00:05 yesterday. This touches the daily placement whatever goal was named.
    GoalPlacementStore::DailyGoalPlacement()->CurrentPlayerData()->SetLastRefreshDate(expiry - duration);
    // Gives the named goals the same moment as the placement, so that both run out together.
    ForGoalsOf(goalRef, [&](auto const& goal) { goal->SetExpirationDate(expiry); });
}

// Changes only the first player goal found for the reference, and throws when there is none. The
// time is taken as UTC.
void PlayerGoalSetExpiryDate(std::string const& goalRef, int day, int hour, int minute, int second, int month) {
    auto const goals = PlayerGoalStore::GetAllAssociatedWithGoal(goalRef);
    if (goals.empty()) throw KeyNotFound("The player has no goal " + goalRef);
    // Supplies the parts that are not given. The year always comes from the old date, and the
    // month does when it is below 1, as with the default -1: an expiry on March 10 with day 15 and
    // hour 8 becomes March 15, 08:00:00.
    DateTime const before = goals.front()->ExpirationDate();
    goals.front()->SetExpirationDate(
        DateTime::Utc(before.Year(), month < 1 ? before.Month() : month, day, hour, minute, second));
}

void GoalExpirePlacement(std::string const& goalpoolRef) {
    auto const placement = GoalPlacementStore::Get(goalpoolRef);
    if (!placement) return;
    // Dates the last refresh back by one full interval, so the next one is due now: with an
    // interval of 24 hours it reads as refreshed this time yesterday.
    placement->CurrentPlayerData()->SetLastRefreshDate(QzoSystemTime::Now() -
                                                       std::chrono::hours(placement->RefreshIntervalHours));
    // Retention goals never expire.
    bool const retention =
        GoalPlacementStore::DailyGoalIsRetentionGoals() && placement == GoalPlacementStore::DailyGoalPlacement();
    // The goals get a date 5 seconds in the past, so they count as expired by the time the
    // schedulers run below.
    if (!retention)
        for (auto const& goal : placement->AssociatedPlayerGoals().WhereActive())
            goal->SetExpirationDate(QzoSystemTime::Now() - 5s);
    // Runs the schedulers at once, after the dates are set; run earlier, they would still see the
    // old ones.
    Model::GoalPlacementSchedulerStore::Update(Model::GoalPlacementSchedulerStore::All());
    AnnounceGoals();
}

void AchievementRecordProgress(std::string const& reference, int progress, std::string const& parameter) {
    auto const achievement = AchievementStore::Get(reference);
    if (!achievement) return;
    // Progress is recorded for the action that the achievement asks for, not for the achievement's
    // own reference, with the parameter passed along to narrow it down.
    PlayerAchievementStore::RecordAction(achievement->ActionRequired, progress, parameter);
    AnnounceGoals();
}

}

ConsoleTable GoalCommands() {
    static ConsoleCommand const commands[]{
        {"GoalPlacementLog", "goalpoolRef", "Log the current state of the specified goal placement",
         [](std::string const& goalpoolRef) {
             auto const placement = GoalPlacementStore::Get(goalpoolRef);
             // An unknown placement answers like one without active goals. The empty vector is
             // spelled out because both branches of the conditional need a common type.
             return placement ? placement->AssociatedPlayerGoals().WhereActive() : std::vector<PlayerGoalStore::Goal>();
         }},
        {"GoalLog", "goalRef", "Log the current state of all player goals associated with the specified goal",
         PlayerGoalStore::GetAllAssociatedWithGoal},
        {"GoalApplyProgress", "goalRef progress", "Apply progress to a goal",
         [](std::string const& goalRef, int progress) {
             // Every player goal under the reference gets the full amount; it is not shared out
             // among them.
             ForGoalsOf(goalRef,
                        [&](auto const& goal) { Utilities::PlayerGoalHelper::AddApplyAndLogProgress(goal, progress); });
         }},
        {"GoalSetDailyAlmostExpired", "goalRef", "Set a goal to be almost expired, does nothing for retention goals",
         GoalSetDailyAlmostExpired},
        {"PlayerGoalSetExpiryDate", "goalRef day hour minute=0 second=0 month=-1",
         "Set expiration time for specified player goal", PlayerGoalSetExpiryDate},
        {"GoalExpirePlacement", "goalpoolRef", "Expire all goals in goal placement", GoalExpirePlacement},
        {"GoalRetire", "goalRef", "Retire specified goal",
         [](std::string const& goalRef) {
             // Goals are retired one by one, and listeners are told once at the end by ForGoalsOf.
             ForGoalsOf(goalRef, [](auto const& goal) { goal->RetireAndLogIfNecessary(); });
         }},

        {"AchievementRecordProgress", "reference progress=1 parameter=",
         "Record progress towards an achievement. Some achievements require an additional parameter: Eg. `reach_stage` "
         "requires the parameter to be the stage's reference. Also, some achievements will 'set' their progress "
         "instead of adding it: Eg. This command will set `play_x_days_in_a_row`'s progress instead of adding to it. "
         "Check in the `Achievement` table to see how each achievement works when recording progress.",
         AchievementRecordProgress},
        {"AchievementResetAllVisible", "", "Reset the progress of all enabled visible achievements.",
         [] {
             // Resets by removing the player's record of each achievement. Those that are disabled
             // or hidden keep their progress.
             for (auto const& achievement : AchievementStore::AllEnabledAndVisible())
                 PlayerAchievementStore::Remove(achievement->Reference);
             AnnounceGoals();
         }},

        {"MetaGoalApplyProgress", "progress", "Apply progress to a meta goal",
         [](int progress) {
             // Without an active meta goal nothing is added and no update is announced.
             auto const active = PlayerMetaGoalHelper::GetActiveMetaGoal();
             if (!active) return;
             PlayerMetaGoalHelper::AddProgress(active->Reference, progress);
             AnnounceGoals();
         }},
        {"MetaGoalStartNew", "", "Start a new meta goal (Leave argument blank for active goal)",
         [] {
             // The pool is reset before the new goal is started, so that the start works on a
             // fresh pool and its result is not wiped again.
             PlayerMetaGoalHelper::ResetAllGoalsInPool(true, true);
             PlayerMetaGoalHelper::StartNewMetaGoal();
             AnnounceGoals();
         }},
        {"MetaGoalAlmostRefresh", "", "Sets the meta goal to almost complete",
         [] {
             auto const pool = PlayerMetaGoalHelper::ActiveMetaGoalPool();
             // The time is set on the pool, not on the goal, and the goal's progress stays as it
             // is. Write saves it before listeners are told.
             pool->ExpirationTime = QzoSystemTime::Now() + 5s;
             pool->Write();
             AnnounceGoals();
         }},
    };
    return commands;
}

}
